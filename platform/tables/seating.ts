/*
 * Decides who gets a seat on which bill, and holds the set of open tables that Tables works on. A
 * request enters at place(), which renews a known guest's seat, joins a group by its code, founds
 * a group or falls back to the single guests' bill; it yields a Guest or a numeric status. Limits,
 * table codes and banned names are looked up in the settings at each use. Tables.close() deletes
 * from the open set, and from then on no lookup here finds that table, its guests or its group.
 */
import { randomBytes } from 'node:crypto';
import type { ContentStore } from '../content.ts';
import { refusal, status, type PlaceRequest } from './records.ts';
import { Table, type Guest } from './table.ts';

interface TableSettings {
  customer_location_qrCode?: {
    locationId: number;
    tableQRCode: { qrCode: string; tableNr: string | number; tableName: string }[];
  }[];
  name_blacklist?: string[];
  in_house_order?: { grouporder?: { participants_per_group?: number } };
}

const guestsPerTable = 20;
const groupsPerTable = 4;
const proposals = [
  ...['Die Feinschmecker', 'Pizzafreunde', 'Naschkatzen', 'Die Hungrigen', 'Stammtisch'],
  ...['Tafelrunde', 'Schlemmerbande', 'Die Genießer', 'Mittagspause', 'Pastafans'],
];

const isSame = (name: string, other: string) =>
  name.trim().toUpperCase() === other.trim().toUpperCase();

/** Who sits where: the open tables, their groups and the names of these. */
export class Seating {
  readonly open = new Set<Table>();
  /** Proposed group names, by location. */
  readonly reserved = new Map<number, Set<string>>();
  private readonly content: ContentStore;
  /**
   * Counts the groups founded at all locations and never falls, so the number of a closed group is
   * not given out again.
   */
  private groupCount = 0;

  constructor(content: ContentStore) {
    this.content = content;
  }

  /** The tables that the settings know. */
  get codes() {
    return (this.settings.customer_location_qrCode ?? []).flatMap(({ locationId, tableQRCode }) =>
      tableQRCode.map(({ qrCode, tableNr, tableName }) => ({
        code: qrCode,
        location: locationId,
        number: String(tableNr),
        name: tableName,
      })),
    );
  }

  codeOf(location: number, number: string) {
    return this.codes.find((table) => table.location === location && table.number === number);
  }

  /** The bill of a table's single guests, opened if need be. */
  tableAt(location: number, number: string): Table {
    // Several bills can be open under one table number, and a group's bill must not take in single
    // guests.
    const table = this.at(location, number).find(({ group }) => !group);
    return table ?? this.add(new Table(location, number));
  }

  groupWith(code: string): Table | undefined {
    return [...this.open].find(({ group }) => group?.code === code);
  }

  guestWith(token: string): Guest | undefined {
    return [...this.open].flatMap(({ guests }) => guests).find((guest) => guest.token === token);
  }

  isFull({ group, guests }: Table): boolean {
    const groupLimit = this.settings.in_house_order?.grouporder?.participants_per_group;
    // A group without a configured limit is never full. With a limit of 6, the sixth guest finds 5
    // seated and gets in, while the seventh is refused.
    return guests.length >= (group ? (groupLimit ?? Infinity) : guestsPerTable);
  }

  groupInfo(location: number, number: string) {
    const { length } = this.at(location, number).filter(({ group }) => group);
    return { table_has_groups: length > 0, group_limit_reached: length >= groupsPerTable };
  }

  /** Three names that nobody else is offered until they are released. */
  propose(location: number): string[] {
    const reserved = this.reserved.get(location) ?? new Set();
    this.reserved.set(location, reserved);
    const names: string[] = [];
    for (let index = 0; names.length < 3; index++) {
      // After the ten proposals the list starts again with a suffix: index 12 gives round 1 and
      // entry 2, thus "Naschkatzen 2". The supply of names never runs out, so the loop ends.
      const round = Math.floor(index / proposals.length);
      const name = proposals[index % proposals.length] + (round ? ` ${round + 1}` : '');
      if (!reserved.has(name) && !this.hasGroup(location, name)) {
        reserved.add(name);
        names.push(name);
      }
    }
    return names;
  }

  release(location: number, names: string[]): void {
    names.forEach((name) => this.reserved.get(location)?.delete(name));
  }

  /** The guest's seat, or the status that refuses it. */
  place(location: number, request: PlaceRequest): Guest | number {
    const { table_no, group_code, group_name, nickname, user_token } = request;
    if (user_token !== null) {
      return this.placeAgain(location, this.guestWith(user_token), request);
    }
    const group = group_code ? this.groupWith(group_code) : undefined;
    // A group code must belong to an open group at this location and table; without a code, the
    // settings must know the table number.
    const isKnown = group_code
      ? group && isAt(group, location, table_no)
      : this.codeOf(location, table_no);
    if (!isKnown) {
      return status.fail;
    }
    if (group && this.isFull(group)) {
      return refusal.groupFull;
    }
    if (!this.allows(nickname, group)) {
      return refusal.userName;
    }
    // A code wins over a name: with both, the guest joins the existing group and the name is
    // ignored.
    if (!group && group_name) {
      return this.found(location, request);
    }
    const table = group ?? this.tableAt(location, table_no);
    return this.isFull(table) ? refusal.tableFull : table.seat(nickname);
  }

  private placeAgain(location: number, guest: Guest | undefined, request: PlaceRequest) {
    const { table_no, place_no, nickname } = request;
    // An unknown token leaves the guest undefined and fails at the first comparison, before
    // guest.table is read.
    if (guest?.place !== place_no || !isAt(guest.table, location, table_no)) {
      return status.fail;
    }
    // An unchanged nickname skips the check, since in a group allows() would find it taken by the
    // guest itself.
    if (nickname !== guest.nickname && !this.allows(nickname, guest.table)) {
      return refusal.userName;
    }
    guest.nickname = nickname;
    return guest;
  }

  private found(location: number, request: PlaceRequest): Guest | number {
    const { table_no, group_name: name, nickname, release_group_names } = request;
    if (this.groupInfo(location, table_no).group_limit_reached) {
      return refusal.tableFull;
    }
    if (this.isBanned(name) || this.hasGroup(location, name)) {
      return refusal.groupName;
    }
    // Runs after the checks, so a refused guest keeps the offered names reserved. The chosen name
    // needs no reservation any more, because hasGroup() finds it once the table is open.
    this.release(location, [name, ...release_group_names]);
    const group = { name, code: randomBytes(4).toString('hex').toUpperCase(), creator: nickname };
    // If the third group founded sits at table 7, its number at the point of sale is 7.3.
    const posNumber = `${table_no}.${++this.groupCount}`;
    return this.add(new Table(location, table_no, posNumber, group)).seat(nickname);
  }

  /** In a group no two guests have the same name. */
  private allows(nickname: string, table?: Table): boolean {
    const isTaken = table?.group && table.guests.some((guest) => isSame(guest.nickname, nickname));
    return !isTaken && !this.isBanned(nickname);
  }

  private isBanned(name: string): boolean {
    return !!name && !!this.settings.name_blacklist?.some((banned) => isSame(banned, name));
  }

  private hasGroup(location: number, name: string): boolean {
    return [...this.open].some(
      (table) => table.location === location && table.group && isSame(table.group.name, name),
    );
  }

  private at(location: number, number: string): Table[] {
    return [...this.open].filter((table) => isAt(table, location, number));
  }

  private add(table: Table): Table {
    this.open.add(table);
    return table;
  }

  private get settings(): TableSettings {
    return this.content.all(1013)[0] as TableSettings;
  }
}

/** Devices name a table by the number of its code or by that of the point of sale. */
export function isAt(table: Table, location: number, number: string): boolean {
  // For single guests both numbers are the same. The number 7 thus matches their table and the
  // groups at it, 7.3 just the one group.
  return table.location === location && [table.number, table.posNumber].includes(number);
}
