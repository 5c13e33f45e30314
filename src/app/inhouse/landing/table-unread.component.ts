import { Component, inject, signal } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { InHouseOrderService } from '../table/in-house-order.service';

/** Says why a page shows no orders, and offers to ask again. Empty once the table is read. */
@Component({
  selector: 'qd-tableunread',
  imports: [LangKeyDirective],
  template: `
    @if (table.isUnread()) {
      <p role="alert" langkey="phInHouse_Table_Unread"></p>
      <button
        type="button"
        class="qd-button second"
        langkey="phWebshop_Times_Retry"
        [attr.aria-disabled]="isReading()"
        (click)="readAgain()"
      ></button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-3);
      padding: var(--space-4);
      border-radius: var(--corner);
      background: var(--app-note);
    }
    :host(:empty) {
      display: none;
    }
  `,
})
export class TableUnreadComponent {
  private readonly snackBar = inject(SnackBarService);
  protected readonly table = inject(InHouseOrderService);
  protected readonly isReading = signal(false);

  protected async readAgain(): Promise<void> {
    if (!this.isReading()) {
      this.isReading.set(true);
      await this.table.reread().catch(() => this.snackBar.showFailure());
      this.isReading.set(false);
    }
  }
}
