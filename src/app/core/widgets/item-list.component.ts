import { Component, input, output } from '@angular/core';

export interface SelectItem {
  label: string;
  selected: boolean;
  /** Runs when the guest chooses the item. */
  select?: () => void;
}

/** A plain drop-down list. A label around it names it. */
@Component({
  selector: 'qd-select',
  template: `<span class="qd-input-container-flexwidth qd-select-arrow">
    <select
      #list
      [attr.aria-label]="name()"
      class="qd-input-text requestServiceTime"
      (change)="selectItem(+list.value)"
    >
      @for (item of items(); track $index) {
        <option [value]="$index" [selected]="item.selected">{{ item.label }}</option>
      }
    </select>
  </span>`,
  // On a small phone a long item takes two lines. It would lose its end otherwise.
  styles: `
    select {
      line-height: 1.25;
      text-wrap: balance;
    }
  `,
})
export class ItemListComponent<T extends SelectItem> {
  readonly items = input.required<readonly T[]>();

  /** The accessible name, for a list without a label around it. */
  readonly name = input<string>();
  readonly onSelect = output<T>();

  protected selectItem(index: number): void {
    const item = this.items()[index];
    item.select?.();
    this.onSelect.emit(item);
  }
}
