import { Service } from '@angular/core';
import { EMPTY, Observable } from 'rxjs';
import { HubConnectionState } from '../../server/hub-client';

/** What badges and landing pages show of the guest's table. */
export class TableUiData {
  place_no = 0;
  open_amount = 0;
  customer_count = 0;
  group_code = '';

  get isGroup(): boolean {
    return this.group_code !== '';
  }
}

/** The guest's seat at a table. */
@Service()
export class InHouseOrderService {
  readonly UiData = new TableUiData();
  readonly ObserveUiDataChanged: Observable<TableUiData> = EMPTY;

  onExternIntent(_link: string): Promise<void> {
    return Promise.resolve();
  }

  TryGetBackToStoredTableOrGroup(): Promise<{ success: boolean } | undefined> {
    return Promise.resolve(undefined);
  }

  Pause(): void {}

  Resume(): void {}

  get Status(): HubConnectionState {
    return HubConnectionState.disconnected;
  }

  Disconnect(): Promise<void> {
    return Promise.resolve();
  }

  HasGroupBasketItems(): Promise<boolean> {
    return Promise.resolve(false);
  }

  leaveTable(_lostConnection: boolean): Promise<void> {
    return Promise.resolve();
  }

  openInHauseLandingPage(): void {}
}
