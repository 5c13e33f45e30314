import { Injectable } from '@angular/core';

/** Asks a guest at a table how to be told that the order is ready. */
@Injectable()
export class TableNotice {
  /** False ends the action that the guest began. */
  askForNotification(): Promise<boolean> {
    return Promise.resolve(true);
  }
}
