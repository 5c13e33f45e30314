import { Subject } from 'rxjs';
import type { QuendoServer } from './quendo-server';

export class QuendoServerAuth {
  readonly ObserveClearUserData = new Subject<void>();

  constructor(readonly QuendoServer: QuendoServer) {}

  get IsActive(): boolean {
    return false;
  }

  get IsNobody(): boolean {
    return false;
  }

  get IsAnonymous(): boolean {
    return false;
  }

  get IsCustomer(): boolean {
    return false;
  }

  get BearerToken(): string {
    return '';
  }
}
