import { randomInt } from 'node:crypto';
import { Refusal } from './check.ts';
import type { ContentStore } from './content.ts';

/** Amounts are in currency units, the discount in percent. */
export interface VoucherValues {
  balance: number;
  /** The invitation amount; it is used up first. */
  balance_bonus: number;
  discount_bonus: number;
}

export interface VoucherCard extends VoucherValues {
  cardnumber: string;
  /** By bonus action: the points now, and before the last point action. */
  points: Map<number, [now: number, before: number]>;
  pointActions: number;
}

const wrongTriesAllowed = 5;
const blockedMinutes = 15;
const toCents = (amount: number) => Math.round(amount * 100);

/** The app reads the minutes from the refusal's message. */
class EntryBlocked extends Refusal {
  constructor(minutes: number) {
    super(403, String(minutes), 105);
  }
}

/** Web vouchers: their credit and the bonus points that they collect. */
export class Vouchers {
  private readonly cards = new Map<string, VoucherCard>();
  /** When each caller entered a wrong number. */
  private readonly wrongTries = new Map<string, number[]>();
  private readonly content: ContentStore;

  constructor(content: ContentStore) {
    this.content = content;
  }

  find(cardnumber: string): VoucherCard | undefined {
    return this.cards.get(cardnumber);
  }

  /** Looks up a number that somebody has typed; guessing gets them blocked. */
  enter(cardnumber: string, caller: string): VoucherCard | undefined {
    const since = Date.now() - blockedMinutes * 60_000;
    const tries = (this.wrongTries.get(caller) ?? []).filter((at) => at > since);
    if (tries.length >= wrongTriesAllowed) {
      throw new EntryBlocked(Math.ceil((tries[0] - since) / 60_000));
    }
    const card = this.find(cardnumber);
    this.wrongTries.set(caller, card ? tries : [...tries, Date.now()]);
    return card;
  }

  /** A new card, with a number of its own unless one is given. */
  issue(values: Partial<VoucherValues & { cardnumber: string }> = {}): VoucherCard {
    const card: VoucherCard = {
      cardnumber: `${randomInt(1e8, 1e9)}${randomInt(1e8, 1e9)}`,
      balance: 0,
      balance_bonus: 0,
      discount_bonus: 0,
      points: new Map(),
      pointActions: 0,
      ...values,
    };
    this.cards.set(card.cardnumber, card);
    return card;
  }

  charge(card: VoucherCard, amount: number): void {
    card.balance = (toCents(card.balance) + toCents(amount)) / 100;
  }

  covers(card: VoucherCard, amount: number): boolean {
    return toCents(card.balance) + toCents(card.balance_bonus) >= toCents(amount);
  }

  spend(card: VoucherCard, amount: number): void {
    if (!this.covers(card, amount)) {
      throw new Refusal(400, `The voucher does not cover ${amount}`);
    }
    const invited = Math.min(toCents(card.balance_bonus), toCents(amount));
    card.balance_bonus = (toCents(card.balance_bonus) - invited) / 100;
    card.balance = (toCents(card.balance) - toCents(amount) + invited) / 100;
  }

  /** Every order brings a point in each running action. Gives the text for the payment's answer. */
  earn(card: VoucherCard): string {
    for (const { id } of this.actions()) {
      const [now] = card.points.get(Number(id)) ?? [0];
      card.points.set(Number(id), [now + 1, now]);
    }
    card.pointActions++;
    return `version=1|${this.pointString(card)}`;
  }

  lastPointAction(card: VoucherCard): string {
    return `A${card.pointActions}`;
  }

  pointString(card: VoucherCard): string {
    const actions = this.actions().map(({ id, label_de, end_at_ymd }) => {
      const benefits = this.content.all(1008).filter((benefit) => benefit['bonusaction_id'] === id);
      const list = (member: string, otherwise = 0) =>
        benefits.map((benefit) => benefit[member] ?? otherwise).join('~');
      return [
        label_de,
        id,
        (card.points.get(Number(id)) ?? [0, 0]).join('~'),
        end_at_ymd,
        list('label_de'),
        list('product_id'),
        list('loss_id'),
        list('points'),
        list('end_day_ymd', 19000101),
        0,
        '',
      ].join('§');
    });
    return [`1§${this.lastPointAction(card)}`, ...actions].join('|');
  }

  private actions() {
    return this.content.all(1007).filter(({ deleted }) => !deleted);
  }
}
