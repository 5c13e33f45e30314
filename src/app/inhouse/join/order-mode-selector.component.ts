/*
 * Offers two tiles, one for ordering alone and one for a group, with captions from the shop's
 * settings. The service delivers the settings, `followed` turns them into signals, and
 * `groupOrder` picks out the texts that the template shows. A click on a tile passes its route to
 * the inherited `handOver`. The tiles wait until the settings are loaded, whereas the head and the
 * heading are there from the start.
 */
import { Component, computed, inject } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { TileComponent } from '../../core/widgets/tile.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { GroupOrderSettings } from '../../store/models/webshop-settings';
import { followed } from '../landing/followed';
import { TableHeadComponent } from '../landing/table-head.component';
import { OrderModeSelectorService } from './order-mode-selector.service';
import { TableCodeScreen } from './table-code';

/** Asks whether the guest orders alone or with a group. */
@Component({
  selector: 'orderModeSelector',
  imports: [LangKeyDirective, SwipeDirective, TableHeadComponent, TileComponent],
  providers: [OrderModeSelectorService],
  template: `
    @let texts = groupOrder();
    <qd-tablehead [picture]="texts" />
    <div class="page" (swipeRight)="SwiperNavigateBack()">
      @if (texts?.use_welcome_text) {
        <div class="intro">
          <h1>{{ texts?.welcome_text_caption }}</h1>
          @if (texts?.welcome_text_description; as welcomeSubtext) {
            <p>{{ welcomeSubtext }}</p>
          }
        </div>
      } @else {
        <h1 class="visually-hidden" langkey="phAccessibility_Service_OrderToTable"></h1>
      }
      @if (settings.isLoaded()) {
        <div class="tiles">
          <button
            qd-tile
            icon="tessaro-user-single.svg"
            [heading]="texts?.single_order_label"
            [text]="texts?.single_order_subtext"
            (click)="navigateToSingleOrder()"
          ></button>
          <button
            qd-tile
            icon="tessaro-user-multi.svg"
            [heading]="texts?.group_order_label"
            [text]="texts?.group_order_subtext"
            [position]="1"
            (click)="navigationToGroupOrder()"
          ></button>
        </div>
      }
    </div>
  `,
  styleUrl: '../landing/tile-page.scss',
})
export class OrderModeSelectorComponent extends TableCodeScreen {
  /**
   * Provided by this component, so each opening of the screen gets a new instance.
   */
  private readonly service = inject(OrderModeSelectorService);

  protected readonly SwiperNavigateBack = injectSwipeBack();
  /**
   * Has to stand below `service`, whose observable is read at once; the getter runs only when
   * `followed` calls it.
   */
  protected readonly settings = followed(
    this.service.ObserveWebshopSettingsInHouseOrderChanges,
    () => this.service.GetWebshopSettingsInHouseOrder(),
  );
  /**
   * Settings that are unset or lack `grouporder` give a default object, so the template has texts
   * to read from the first rendering on. Without `use_welcome_text` a visually hidden heading
   * takes the place of the intro, so the page keeps its h1.
   */
  protected readonly groupOrder = computed(
    () => this.settings.value()?.grouporder ?? new GroupOrderSettings(),
  );

  /**
   * The name screen is a `TableCodeScreen` as well and reads the table code again on its side, so
   * go through `handOver` rather than the router.
   */
  protected navigateToSingleOrder(): void {
    this.handOver('/inHouseUserNameRequest');
  }

  /**
   * The group's way skips the name screen for single guests and starts with creating a group.
   */
  protected navigationToGroupOrder(): void {
    this.handOver('/groupOrderCreateGroup');
  }
}
