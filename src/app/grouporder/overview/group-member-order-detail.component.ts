/*
 * Connects the page of one member's dishes to its services; the lines and sums are computed in
 * GroupMemberOrderDetailService. That service, CourseChoice and GroupTable are provided together,
 * so they work on one table and one set of pending courses. Looked-up products and noticed items
 * are kept for as long as the page exists.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { TableUnreadComponent } from '../../inhouse/landing/table-unread.component';
import { PickupStateComponent } from '../../inhouse/overview/pickup-state.component';
import { ReadyNoticeComponent } from '../../inhouse/overview/ready-notice.component';
import { ItemPickupState } from '../../inhouse/table/table-views';
import { WebshopService } from '../../webshop/order/webshop.service';
import { GroupPageComponent } from '../parts/group-page.component';
import { GroupTable } from '../parts/group-table';
import { ReadyBadgeComponent } from '../parts/ready-badge.component';
import { CourseChoice } from './course-choice';
import { GroupLineComponent } from './group-line.component';
import { GroupMemberOrderDetailService } from './group-member-order-detail.service';

/**
 * Ready and picked-up dishes share one marker. The record is partial: for a state that is not
 * listed the lookup gives undefined.
 */
const stateMarkers: Partial<Record<ItemPickupState, string>> = {
  [ItemPickupState.InPreperation]: 'state-preparation_wrapper',
  [ItemPickupState.ReadyForPickUp]: 'state-pickUp_wrapper',
  [ItemPickupState.PickedUp]: 'state-pickUp_wrapper',
};

/** One member's dishes, from the group's basket to the pick-up. */
@Component({
  selector: 'groupMemberOrderDetail',
  imports: [
    GroupLineComponent,
    GroupPageComponent,
    InlineSVGDirective,
    LangKeyDirective,
    PickupStateComponent,
    ReadyBadgeComponent,
    ReadyNoticeComponent,
    RouterLink,
    TableUnreadComponent,
  ],
  providers: [CourseChoice, GroupMemberOrderDetailService, GroupTable],
  templateUrl: './group-member-order-detail.component.html',
  styleUrl: './group-member-order-detail.component.scss',
})
export class GroupMemberOrderDetailComponent {
  protected readonly webshop = inject(WebshopService);
  /**
   * The same instance that GroupMemberOrderDetailService reads. With a separate one, a choice made
   * here would not show in the lines until the table had confirmed it.
   */
  protected readonly courses = inject(CourseChoice);
  protected readonly member = inject(GroupMemberOrderDetailService);
  /**
   * A template reaches only members of its class, so the constant is exposed here.
   */
  protected readonly stateMarkers = stateMarkers;
}
