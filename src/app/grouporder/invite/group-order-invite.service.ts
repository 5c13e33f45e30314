/*
 * Answers the invitation screen's questions about a group code and carries out the join. joinGroup
 * runs in a fixed order: it turns away a guest who already sits in this group, asks for consent,
 * and only then requests the seat, mapping the backend's status to a JoinGroupResult. The screen
 * provides the service, so the remembered consent and the DestroyRef belong to one visit.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { JoinTableStatus } from '../../server/table-records';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';

export enum GroupMembership {
  Not,
  Yes,
  OtherGroup,
}

export enum JoinGroupResult {
  Okay,
  /** The guest would rather keep the own order. */
  Declined,
  WrongUserName,
  GroupFull,
  UserIsInGroup,
  Fail,
}

export interface GroupNames {
  groupName: string;
  groupCreator: string;
}

export interface GroupCodeView {
  valide: boolean;
  location: number;
  tableNo: string;
  groupInfo: GroupNames;
  isFull: boolean;
}

/**
 * Okay is missing because success is read from its own flag; Error has an entry so that it does
 * not count as an unknown status.
 */
const refusals: Partial<Record<JoinTableStatus, JoinGroupResult>> = {
  [JoinTableStatus.GroupFull]: JoinGroupResult.GroupFull,
  [JoinTableStatus.WrongUserName]: JoinGroupResult.WrongUserName,
  [JoinTableStatus.Error]: JoinGroupResult.Fail,
};

@Injectable()
export class GroupOrderInviteService {
  private readonly log = inject(CoreLogService);
  private readonly inHouseOrder = inject(InHouseOrderService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly screen = inject(DestroyRef);
  /** Whoever is then refused for the name is not asked again. */
  private hasAgreed = false;

  /** By the seat that is held now; one that is only stored does not count. */
  isAlwasyMemberOfGroup(groupCode: string): GroupMembership {
    const held = this.inHouseOrder.GroupCode;
    if (!held) {
      return GroupMembership.Not;
    }
    return held === groupCode ? GroupMembership.Yes : GroupMembership.OtherGroup;
  }

  async getGroupCodeInfo(groupCode: string): Promise<GroupCodeView> {
    const { group_code_info: info } = await this.inHouseOrder.GetInfoFromGroupcode(groupCode);
    return {
      valide: info.valide,
      location: info.location,
      tableNo: info.table_no,
      groupInfo: { groupName: info.group_name, groupCreator: info.group_creator },
      isFull: info.is_full,
    };
  }

  async joinGroup(nickname: string, groupCode: string): Promise<JoinGroupResult> {
    const tag = 'GroupOrderInviteService.joinGroup';
    // Only the same group stops the join here; mayJoinGroup may leave the guest holding another
    // one. After a declined question GroupCode can be G2, and a new try for G1 must still reach
    // the question.
    if (this.isAlwasyMemberOfGroup(groupCode) === GroupMembership.Yes) {
      this.log.error(tag, 'isAlwasyMemberOfGroup');
      return JoinGroupResult.UserIsInGroup;
    }
    this.hasAgreed ||= await this.inHouseOrder.mayJoinGroup(groupCode);
    // Whoever has gone back from the invitation joins nothing, whatever the answer.
    if (!this.hasAgreed || this.screen.destroyed) {
      return JoinGroupResult.Declined;
    }
    const { success, status } = await this.overlay.during(
      this.inHouseOrder.JoinGroupCode(groupCode, nickname),
    );
    if (success) {
      return JoinGroupResult.Okay;
    }
    // A status without an entry is logged and then falls through to Fail.
    if (!(status in refusals)) {
      this.log.error(tag, 'unknown status', status);
    }
    return refusals[status] ?? JoinGroupResult.Fail;
  }
}
