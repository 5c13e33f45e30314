import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { InHouseOrderService } from '../table/in-house-order.service';

/**
 * For a page that shows the table, and would go on showing it as it was. Other pages say nothing:
 * a guest who comes back from paying the last items has lost the seat, too.
 */
export function leaveWhenSeatIsLost(): void {
  const table = inject(InHouseOrderService);
  table.ObserveSeatLost.pipe(takeUntilDestroyed()).subscribe(() => void table.leaveTable(true));
}
