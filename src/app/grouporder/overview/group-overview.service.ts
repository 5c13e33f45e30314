/*
 * Derives the overview's list of members and its basket groups from the current table. Both are
 * computed from one shared list, so a new table updates them together, while a pending course
 * affects only the basket groups.
 */
import { computed, inject, Injectable } from '@angular/core';
import { GroupTable } from '../parts/group-table';
import { CourseChoice } from './course-choice';
import { GroupBasketItemViewModel, groupBasketLine } from './group-lines';
import { membersOf } from './group-members';

/**
 * items is never empty, because members without basket lines get no group.
 */
export interface GroupMemberItemsGroupViewModel {
  userToken: string;
  name: string;
  items: GroupBasketItemViewModel[];
}

@Injectable()
export class GroupOverviewService {
  private readonly group = inject(GroupTable);
  private readonly courses = inject(CourseChoice);

  private readonly members = computed(() => {
    const table = this.group.table();
    // Until a table is there, both public lists are empty and their readers need no check for
    // null.
    return table ? membersOf(table) : [];
  });

  /** The guest comes first. */
  readonly groupMember = computed(() => [
    ...this.members().filter(({ userToken }) => this.IsMemberMe(userToken)),
    ...this.members().filter(({ userToken }) => !this.IsMemberMe(userToken)),
  ]);

  /** The group's basket, by member in the table's order. */
  readonly groupMemberItemsGroups = computed<GroupMemberItemsGroupViewModel[]>(() =>
    this.members()
      .filter(({ basket }) => basket.length)
      .map(({ userToken, name, basket }) => ({
        userToken,
        name,
        items: basket.map((record) => groupBasketLine(this.courses.withChoice(record))),
      })),
  );

  /**
   * Members are told apart by token, since a name can be empty when there is no nickname.
   */
  IsMemberMe(token: string): boolean {
    return token === this.group.ownToken;
  }
}
