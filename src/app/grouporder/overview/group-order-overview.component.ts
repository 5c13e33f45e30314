/*
 * Presents the group as tiles of members above the details of its basket. GroupOverviewService
 * derives both from GroupTable, with pending courses from CourseChoice laid over the guest's own
 * lines. This class adds only how many tiles are visible and how their figures are written. The
 * providers give the page, its services and the basket child one shared GroupTable; the basket
 * child also takes its OverlaySpinnerService from here.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { TableUnreadComponent } from '../../inhouse/landing/table-unread.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { GroupBasketComponent, GroupBasketTexts } from '../parts/group-basket.component';
import { GroupPageComponent } from '../parts/group-page.component';
import { GroupTable } from '../parts/group-table';
import { ReadyBadgeComponent } from '../parts/ready-badge.component';
import { SentenceComponent } from '../parts/sentence.component';
import { CourseChoice } from './course-choice';
import { GroupLineComponent } from './group-line.component';
import { GroupOverviewService } from './group-overview.service';

/**
 * Tiles shown until the guest asks for more. The guest's own tile is always among them, since
 * groupMember puts it first.
 */
const firstTiles = 6;

/** The whole group at a glance: its members, and its basket line by line. */
@Component({
  selector: 'groupOrderOverview',
  imports: [
    GroupBasketComponent,
    GroupLineComponent,
    GroupPageComponent,
    InlineSVGDirective,
    LangKeyDirective,
    ReadyBadgeComponent,
    RouterLink,
    SentenceComponent,
    TableUnreadComponent,
  ],
  providers: [CourseChoice, GroupOverviewService, GroupTable, OverlaySpinnerService],
  templateUrl: './group-order-overview.component.html',
  styleUrl: './group-order-overview.component.scss',
})
export class GroupOrderOverviewComponent {
  private readonly webshop = inject(WebshopService);
  protected readonly language = inject(CoreLanguageService);
  protected readonly courses = inject(CourseChoice);
  protected readonly group = inject(GroupTable);
  protected readonly overview = inject(GroupOverviewService);

  protected readonly basketTexts: GroupBasketTexts = {
    title: 'phGroupOrder_GroupOverview_Basket_Title',
    worth: 'phGroupOrder_GroupOverview_Basket_Info',
    empty: 'phGroupOrder_GroupOverview_Basket_NoOrder_Title',
    send: 'phGroupOrder_GroupOverview_Basket_PlaceGroupOrder_Btn',
    deny: 'phGroupOrder_SendOrderDialog_DenyBtn',
  };

  protected readonly show_more = signal(false);
  /**
   * Depends on the number of members alone and stays true after expanding: false for 6 members,
   * true for 7.
   */
  protected readonly hasMore = computed(() => this.overview.groupMember().length > firstTiles);
  /**
   * An end of undefined makes slice return the whole list. With 8 members there are 6 tiles at
   * first and 8 once show_more is set.
   */
  protected readonly tiles = computed(() =>
    this.overview.groupMember().slice(0, this.show_more() ? undefined : firstTiles),
  );

  /** "9,00 € (2)" */
  protected figures(amount: number, count: number): string {
    // The count decides, not the amount: dishes that cost nothing still show their sum and number,
    // and the dash appears only for a count of 0.
    return count ? `${this.webshop.formatCurrency(amount)} (${count})` : '-';
  }
}
