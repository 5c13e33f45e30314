/*
 * Leads a guest from an invitation code to a seat in the group. On start it takes the code from
 * the route data and runs the checks once, keeping their outcome as a promise in needsName;
 * submitting the name waits for that promise, so a guest may type and submit while the checks
 * still run. An obstacle or a refused join ends in refuse, which warns and usually leaves the
 * screen. Since the guest can go away during a wait, isGone is consulted before a result of the
 * checks or the join opens a page or a warning sheet.
 */
import { Component, DestroyRef, inject, OnDestroy, OnInit, signal } from '@angular/core';
import { Router } from '@angular/router';
import { WebShopMode } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import type { WarningData } from '../../dialogs/generic/warning-dialog.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { injectNicknameControl, prefillNickname, validityOf } from '../../inhouse/join/nickname';
import { NicknameFieldComponent } from '../../inhouse/join/nickname-field.component';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { locationClosed } from '../../inhouse/table/table-sheets';
import { LocationService } from '../../locations/data/location.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { RootOverlay } from '../../shell/page/root-overlay';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { forgetStartParameters } from '../../shell/routing/start-parameters';
import { GroupPageComponent } from '../parts/group-page.component';
import { GroupSheets, linkExpired, userNameInUse } from '../parts/group-sheets';
import { SentenceComponent } from '../parts/sentence.component';
import {
  GroupCodeView,
  GroupMembership,
  GroupNames,
  GroupOrderInviteService,
  JoinGroupResult,
} from './group-order-invite.service';

const alreadyMember: WarningData = {
  title: 'phGroupOrder_UserIsAlready_Member_Title',
  content: 'phGroupOrder_UserIsAlready_Member_SubText',
  btnLabel: 'phGlobal_Continue',
};

const maxCountReached: WarningData = {
  title: 'phGroupOrder_MaxMemberCount_Title',
  content: 'phGroupOrder_MaxMemberCount_SubText',
  btnLabel: 'phGlobal_Continue',
};

/**
 * Okay and Declined carry no warning, so join tells them apart itself. The Record type demands an
 * entry for each result, so a new one does not compile until it is placed here.
 */
const refusals: Record<JoinGroupResult, WarningData | undefined> = {
  [JoinGroupResult.Okay]: undefined,
  [JoinGroupResult.Declined]: undefined,
  [JoinGroupResult.WrongUserName]: userNameInUse,
  [JoinGroupResult.GroupFull]: maxCountReached,
  [JoinGroupResult.UserIsInGroup]: alreadyMember,
  [JoinGroupResult.Fail]: linkExpired,
};

/** The screen needs the handed-over code, so it is replaced in the history. */
const inItsPlace = { replaceUrl: true };

/** Seats an invited guest in the group, or says why it cannot. */
@Component({
  selector: 'groupOrderInvite',
  imports: [
    GroupPageComponent,
    InlineSVGDirective,
    LangKeyDirective,
    NicknameFieldComponent,
    SentenceComponent,
  ],
  providers: [GroupOrderInviteService, OverlaySpinnerService],
  templateUrl: './group-order-invite.component.html',
  styleUrl: './group-order-invite.component.scss',
})
export class GroupOrderInviteComponent implements OnInit, OnDestroy {
  private readonly log = inject(CoreLogService);
  private readonly screen = inject(DestroyRef);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly rootOverlay = inject(RootOverlay);
  private readonly snackBar = inject(SnackBarService);
  private readonly sheets = inject(GroupSheets);
  private readonly locations = inject(LocationService);
  private readonly inHouseOrder = inject(InHouseOrderService);
  private readonly service = inject(GroupOrderInviteService);
  private group_code = '';
  /** Whether the checks have ended in the name entry. */
  private needsName = Promise.resolve(false);
  private isJoining = false;
  private hasDeclined = false;

  protected readonly names = signal<GroupNames>({ groupName: '', groupCreator: '' });
  protected readonly inputFormControl = injectNicknameControl();
  protected readonly setBtnStateByUserName = validityOf(this.inputFormControl);

  constructor() {
    void prefillNickname(this.inputFormControl);
  }

  /**
   * Covers both ways out: a destroyed screen, and one that is still alive while the page after a
   * refusal is being loaded.
   */
  private get isGone(): boolean {
    return this.hasDeclined || this.screen.destroyed;
  }

  ngOnInit(): void {
    const { routerHelper } = this;
    const location = routerHelper.getRouteTargetData('location');
    this.group_code = routerHelper.getRouteTargetData('groupcode') ?? '';
    // An empty code counts as missing too, and then needsName stays at its first value, false, so
    // a submit would do nothing.
    if (!this.group_code) {
      this.log.error('GroupOrderInviteComponent.ngOnInit', 'no group_code');
      void this.router.navigateByUrl('/', inItsPlace);
      return;
    }
    if (location) {
      this.names.set({
        groupName: routerHelper.getRouteTargetData('groupname') ?? '',
        groupCreator: routerHelper.getRouteTargetData('groupcreator') ?? '',
      });
    }
    // Not awaited, so the form is usable while the checks run; a missing location is passed as 0,
    // which turns off the comparison in takeNames.
    this.needsName = this.check(location ?? 0);
  }

  /** Up to here a reload shows the invitation again; from here on it returns to the seat. */
  ngOnDestroy(): void {
    if (new URLSearchParams(location.search).get('type') === 'groupcode') {
      forgetStartParameters('type', 'loc', 'groupcode', 'groupname', 'groupcreator');
      void this.keepFormerSeat();
    }
  }

  protected async joinGroupOrder(): Promise<void> {
    if (this.isJoining || !this.setBtnStateByUserName()) {
      return;
    }
    this.isJoining = true;
    try {
      await this.join(this.inputFormControl.value);
    } catch (error) {
      this.log.error('GroupOrderInviteComponent.joinGroupOrder', 'catch', error);
      this.snackBar.showFailure();
    } finally {
      this.isJoining = false;
    }
  }

  protected async denyGroupOrder(): Promise<void> {
    // The screen lives on until the next one has been fetched.
    this.hasDeclined = true;
    // Should the next page fail to open, the flag falls back and the guest can use the form again.
    await this.router.navigateByUrl('/', inItsPlace).finally(() => (this.hasDeclined = false));
  }

  /** The start has left a stored seat alone, for the sake of the invitation. */
  private async keepFormerSeat(): Promise<void> {
    const { inHouseOrder, rootOverlay, snackBar } = this;
    if (!inHouseOrder.UserToken) {
      // The component's own overlay service goes away with the screen, so this wait, which
      // outlasts it, uses the root overlay.
      await rootOverlay
        .during(inHouseOrder.TryGetBackToStoredTableOrGroup())
        .catch(() => snackBar.showFailure());
    }
  }

  private async join(nickname: string): Promise<void> {
    // needsName is false after an obstacle or a regained seat; in both cases the guest has been
    // dealt with elsewhere, and no join must follow.
    if (!(await this.overlay.during(this.needsName)) || this.isGone) {
      return;
    }
    const result = await this.service.joinGroup(nickname, this.group_code);
    const refusal = refusals[result];
    if (refusal) {
      void this.refuse(refusal);
    } else if (result === JoinGroupResult.Okay && !this.isGone) {
      await this.router.navigateByUrl('/groupOrderServiceSelector', inItsPlace);
    }
  }

  private async check(linkedLocation: number): Promise<boolean> {
    // A failed request is logged and handled like an expired link, so needsName settles instead of
    // rejecting.
    const obstacle = await this.findObstacle(linkedLocation).catch((error) => {
      const text = '_groupOrderInviteService.getGroupCodeInfo (catch)';
      this.log.error('GroupOrderInviteComponent.ngOnInit', text, error);
      return linkExpired;
    });
    if (obstacle) {
      void this.refuse(obstacle);
      return false;
    }
    // The order matters: a guest who has left must not be put back in a stored seat. The name is
    // needed only if returnToSeat gives false.
    return !this.isGone && !(await this.overlay.during(this.returnToSeat()));
  }

  private async findObstacle(linkedLocation: number): Promise<WarningData | undefined> {
    // Yes and OtherGroup both stop here: with G2 held and a link to G1, the result is
    // alreadyMember without a request to the backend.
    if (this.service.isAlwasyMemberOfGroup(this.group_code) !== GroupMembership.Not) {
      return alreadyMember;
    }
    const info = await this.service.getGroupCodeInfo(this.group_code);
    if (!info.valide) {
      return linkExpired;
    }
    if (info.isFull) {
      return maxCountReached;
    }
    this.takeNames(info, linkedLocation);
    const mode = WebShopMode.OrderToTable;
    const location = await this.locations.GetWebshopLocationInfoViewModel(mode, info.location);
    // An unknown location gives undefined and so counts as closed.
    return location?.checkOpenTime(new Date()) ? undefined : locationClosed;
  }

  private takeNames({ location, groupInfo }: GroupCodeView, linkedLocation: number): void {
    // The linked names must be read before names is set below, or the backend's values would be
    // compared with themselves.
    const linked = [linkedLocation, this.names().groupName, this.names().groupCreator];
    const known = [location, groupInfo.groupName, groupInfo.groupCreator];
    // A difference is only logged and the backend's values win: a link with location 7 against an
    // answer with 8 leaves one log entry and the checks go on.
    if (linkedLocation > 0 && linked.some((value, index) => value !== known[index])) {
      const text = 'Params and GroupCodeInfo not equal';
      this.log.error('GroupOrderInviteComponent.ngOnInit', text, ...linked, ...known);
    }
    this.names.set(groupInfo);
  }

  /** A member who comes back keeps name and place. */
  private async returnToSeat(): Promise<boolean> {
    try {
      const isSeated = await this.inHouseOrder.TryUseCachedDataForGroup(this.group_code);
      if (isSeated && !this.isGone) {
        await this.inHouseOrder.openInHauseLandingPage(inItsPlace);
      }
      return isSeated;
    } catch (error) {
      this.log.error('GroupOrderInviteComponent.ngOnInit', 'TryUseCachedDataForGroup.catch', error);
      // A failed attempt counts as no seat, so the guest can still join by name.
      return false;
    }
  }

  /** After the warning the guest leaves the screen, unless the reason is a name that is taken. */
  private async refuse(warning: WarningData): Promise<void> {
    if (this.isGone) {
      return;
    }
    await this.sheets.warn(warning);
    // The guest may have left while the sheet was open. For a taken name the screen stays, with
    // the code still held, so another name can be tried.
    if (this.isGone || warning === userNameInUse) {
      return;
    }
    await (warning === alreadyMember
      ? this.inHouseOrder.openInHauseLandingPage(inItsPlace)
      : this.router.navigateByUrl('/menuservice', inItsPlace));
  }
}
