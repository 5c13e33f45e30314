import type { QuendoServer } from './quendo-server';

export class QuendoServerUser {
  constructor(readonly QuendoServer: QuendoServer) {}
}
