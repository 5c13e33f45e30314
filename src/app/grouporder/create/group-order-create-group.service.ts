/*
 * Reads a table's group info, offers the names that the backend proposes, and founds the group.
 * `initial` has to come first and only once, because it stores the code that the read needs. It
 * shares one read with `createGroup` through `groupInfo`, so a guest who submits early waits for
 * the same answer. Proposals stay reserved until they are released, at the latest when the service
 * is destroyed.
 */
import { DestroyRef, inject, Injectable, OnDestroy, signal } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import type { TableQRCodeData } from '../../inhouse/table/table-codes';
import { JoinTableStatus } from '../../server/table-records';

export enum CreateGroupResult {
  /**
   * Its value is 0, so compare results with `===` instead of testing whether they are truthy.
   */
  Okay,
  TableFull,
  WrongGroupName,
  WrongUserName,
  Fail,
}

/**
 * A status not listed here is logged and treated as `Fail`. `Error` is listed so that it gives
 * `Fail` without that log entry.
 */
const refusals: Partial<Record<JoinTableStatus, CreateGroupResult>> = {
  [JoinTableStatus.TableFull]: CreateGroupResult.TableFull,
  [JoinTableStatus.WrongGroupName]: CreateGroupResult.WrongGroupName,
  [JoinTableStatus.WrongUserName]: CreateGroupResult.WrongUserName,
  [JoinTableStatus.Error]: CreateGroupResult.Fail,
};

/** Founds a group at a table. The backend keeps its proposed names reserved until they are released. */
@Injectable()
export class GroupOrderCreateGroupService implements OnDestroy {
  private readonly log = inject(CoreLogService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly inHouseOrder = inject(InHouseOrderService);
  private readonly proposals = signal<readonly string[]>([]);
  private tableCode = '';
  private table: TableQRCodeData | null = null;
  /** Unset again after a read that failed. */
  private canCreateGroup?: Promise<boolean>;

  readonly proposedGroupNames = this.proposals.asReadonly();

  ngOnDestroy(): void {
    this.releaseProposedGroupNames();
  }

  async initial(tableCode: string): Promise<void> {
    if (this.tableCode) {
      throw new Error('initial is called twice');
    }
    this.tableCode = tableCode;
    await this.groupInfo();
    if (!this.table) {
      throw new Error('wrong table code');
    }
  }

  /** Waits for the table's group info, and asks for it again if that has failed. */
  async createGroup(groupName: string, nickname: string): Promise<CreateGroupResult> {
    if (!(await this.groupInfo())) {
      return CreateGroupResult.TableFull;
    }
    // The screen may have gone while the info was loading; no group is founded then.
    if (this.destroyRef.destroyed) {
      return CreateGroupResult.Fail;
    }
    // A typed name gives -1, which leaves all proposals unused. Of `Red`, `Blue` and `Green` with
    // `Blue` chosen, `Red` and `Green` are passed as unused.
    const chosen = this.proposals().indexOf(groupName);
    const unused = this.proposals().filter((_, index) => index !== chosen);
    // `groupInfo` gives true only after the table has been found, which is what the `!` relies on.
    const { success, status } = await this.inHouseOrder.CreateGroup(
      this.table!.qrCode,
      groupName,
      unused,
      nickname,
    );
    if (success) {
      return CreateGroupResult.Okay;
    }
    if (!(status in refusals)) {
      this.log.error('GroupOrderCreateGroupService.createGroup', 'unknown status', status);
    }
    return refusals[status] ?? CreateGroupResult.Fail;
  }

  /** Also releases the chosen name: the backend ignores a name that is in use. */
  releaseProposedGroupNames(): void {
    const names = this.proposals();
    if (this.table && names.length) {
      // A failure is logged where it happens.
      this.inHouseOrder.ReleaseGroupNames(this.table.location, names).catch(() => undefined);
      // Emptied without waiting for the backend, so that a second call does not release the same
      // names again.
      this.proposals.set([]);
    }
  }

  private groupInfo(): Promise<boolean> {
    // Callers share the pending or finished promise. After a failure the field is cleared before
    // the error goes on, so the next call starts a new read.
    return (this.canCreateGroup ??= this.readGroupInfo().catch((error) => {
      this.canCreateGroup = undefined;
      throw error;
    }));
  }

  private async readGroupInfo(): Promise<boolean> {
    this.table = await this.inHouseOrder.GetTableQRCodeData(this.tableCode);
    if (!this.table) {
      return false;
    }
    const info = await this.inHouseOrder.GetTableGroupInfo(this.table.location, this.table.tableNr);
    // The answer is checked at run time: anything but an array counts as no proposals, and of
    // `Red`, a blank text and a number only `Red` stays.
    const names = Array.isArray(info.group_names) ? info.group_names : [];
    this.proposals.set(names.filter((name) => typeof name === 'string' && name.trim()));
    // `ngOnDestroy` has already run by then and found no names, so those that have just arrived
    // are released here.
    if (this.destroyRef.destroyed) {
      this.releaseProposedGroupNames();
    }
    return !info.group_limit_reached;
  }
}
