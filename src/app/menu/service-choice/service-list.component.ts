import { Component, input, output, signal } from '@angular/core';
import { WebShopMode } from '../../core/enumerations';
import { TileComponent } from '../../core/widgets/tile.component';
import type { OrdertypeViewModel } from '../../webshop/rules/ordertype-view-model';

/** The ways to order, each a large button. */
@Component({
  selector: 'qd-servicelist',
  imports: [TileComponent],
  templateUrl: './service-list.component.html',
  styleUrl: './service-tiles.scss',
})
export class ServiceListComponent {
  /** Missing while they are being read. */
  readonly services = input.required<readonly OrdertypeViewModel[] | undefined>();
  /** The chosen one is being opened. */
  readonly isOpening = input(false);
  readonly chosen = output<WebShopMode>();

  protected readonly lastChosen = signal<WebShopMode | null>(null);

  protected choose(mode: WebShopMode): void {
    if (!this.isOpening()) {
      this.lastChosen.set(mode);
      this.chosen.emit(mode);
    }
  }
}
