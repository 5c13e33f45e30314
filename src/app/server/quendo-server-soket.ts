import type { QuendoServer } from './quendo-server';

export class QuendoServerSoket {
  constructor(readonly QuendoServer: QuendoServer) {}
}
