import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { skip } from 'rxjs';
import { ContentType, ItemTagStatus } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { CoreUtils } from '../../core/utilities/core-utils';
import { Lock } from '../../core/utilities/lock';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { loadedRecord } from '../../store/user/loaded-record';
import { UserHelperService } from '../../store/user/user-helper.service';
import { ItemTagViewModel } from './item-tag-view-model';
import { injectStore } from '../../store/inject-store';

/** Tags that a guest neither likes nor dislikes have no entry. */
export interface ItemTagStatusEntry {
  id: number;
  itemTagStatus: ItemTagStatus;
}

const { like, neutral, dislike } = ItemTagStatus;

/** In milliseconds, how long the menu waits for the account. What comes later counts next time. */
const patience = 500;

function entriesOf(liked: readonly number[], disliked: readonly number[]): ItemTagStatusEntry[] {
  return [
    ...liked.map((id) => ({ id, itemTagStatus: like })),
    ...disliked.map((id) => ({ id, itemTagStatus: dislike })),
  ];
}

/** What guests like and dislike: kept in the account, or until the app ends. */
@Service()
export class ItemTagHelperService {
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly userHelper = inject(UserHelperService);
  private readonly store = injectStore(ContentType.ProductTag);

  /** The first entry of a tag counts. Always replaced as a whole. */
  private entries: readonly ItemTagStatusEntry[] = [];
  /** Whether the guest chose them on this device and the account does not know. */
  private isOwnChoice = false;
  /** Reading the account waits until it is saved. */
  private readonly account = new Lock();

  constructor() {
    // The next guest has a taste of their own.
    this.userHelper.RegisterObserver.pipe(skip(1), takeUntilDestroyed()).subscribe(() =>
      this.keep([], false),
    );
  }

  get itemTags(): readonly ItemTagStatusEntry[] {
    return this.entries;
  }

  /** In their order, with what the guest thinks of them; null when there is none. */
  async GetProductTags(): Promise<ItemTagViewModel[] | null> {
    try {
      const records = await this.store.GetObjectsByFilter(
        ({ active, deleted }) => active && !deleted,
      );
      if (!records.length) {
        return null;
      }
      await Promise.race([this.readAccount(), CoreUtils.wait(patience)]);
      return records
        .sort((a, b) => a.sort_no - b.sort_no)
        .map((record) => new ItemTagViewModel(record, this.statusOf(record.id)));
    } catch (error) {
      this.log.error('ItemTagHelperService.GetProductTags', 'GetObjectsByFilter', error);
      return null;
    }
  }

  hasTagSorting(itemTags: readonly ItemTagViewModel[] | null): boolean {
    return !!itemTags?.some(({ itemTagStatus }) => itemTagStatus !== neutral);
  }

  hasDislikeTag(itemTags: readonly ItemTagViewModel[] | null): boolean {
    return !!itemTags?.some(({ itemTagStatus }) => itemTagStatus === dislike);
  }

  /** Until the app ends or somebody else signs in. */
  saveItemTagsOnStorage(itemTags: readonly ItemTagViewModel[]): void {
    const chosen = itemTags.filter(({ itemTagStatus }) => itemTagStatus !== neutral);
    this.keep(
      chosen.map(({ id, itemTagStatus }) => ({ id, itemTagStatus })),
      true,
    );
  }

  /** Tags that are not in the list stay in the account as they are. */
  saveUserTags(itemTags: readonly ItemTagViewModel[]): Promise<void> {
    const { entries } = this;
    const save = async () => {
      const { User } = this.helper.quendoServer;
      const { tag_liked_ids, tag_disliked_ids } = await loadedRecord(User, true);
      const statuses = new Map<number, ItemTagStatus>([
        ...(tag_disliked_ids ?? []).map((id) => [id, dislike] as const),
        ...(tag_liked_ids ?? []).map((id) => [id, like] as const),
        ...itemTags.map(({ id, itemTagStatus }) => [id, itemTagStatus] as const),
      ]);
      const ids = [...statuses.keys()].sort((a, b) => a - b);
      const liked = ids.filter((id) => statuses.get(id) === like);
      const disliked = ids.filter((id) => statuses.get(id) === dislike);
      await this.userHelper.SetCustomerArtikelTags(liked, disliked);
      if (entries === this.entries) {
        this.keep(entriesOf(liked, disliked), false);
      }
      // The tags are saved, even when refreshing the customer record fails.
      await User.GetUserInfo(true).catch(() => undefined);
    };
    const tag = 'ItemTagHelperService.saveUserTags';
    return logFailure(this.log, tag, 'save', this.account.run(save));
  }

  private statusOf(tag: number): ItemTagStatus {
    return this.entries.find(({ id }) => id === tag)?.itemTagStatus ?? neutral;
  }

  private keep(entries: readonly ItemTagStatusEntry[], isOwnChoice: boolean): void {
    this.entries = entries;
    this.isOwnChoice = isOwnChoice;
  }

  /** What the guest chose on this device goes before the account. */
  private readAccount(): Promise<void> {
    return this.account.run(async () => {
      const { entries } = this;
      if (!this.userHelper.IsRegistered || this.isOwnChoice) {
        return;
      }
      try {
        // The order asks the account anew with each start. The menu does not wait for that.
        const record = await loadedRecord(this.helper.quendoServer.User);
        if (entries === this.entries) {
          this.keep(entriesOf(record.tag_liked_ids ?? [], record.tag_disliked_ids ?? []), false);
        }
      } catch (error) {
        this.log.error('ItemTagHelperService.setItemTagsStatus', 'GetUserInfo', error);
      }
    });
  }
}
