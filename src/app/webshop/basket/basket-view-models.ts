import { lightFormat } from 'date-fns/lightFormat';
import type { CoreLanguageService } from '../../core/language/core-language.service';
import { localised } from '../../core/language/current-locale';
import { fillPlain } from '../../core/markup/fill';
import { CoreUtils } from '../../core/utilities/core-utils';
import type { TableSeat } from '../../inhouse/table/table-views';
import { extrasText, ShownExtra } from '../rules/basket-item';

/** Where the guest sits. All empty unless orders go straight to the table. */
export interface BasketTableInfo {
  no: string;
  /** The guest's nickname. */
  name: string;
  group: string;
  /** 0: none. */
  place: number;
  /** Of the whole table. */
  open_price: number;
}

export interface TableSeatItemViewModel {
  id: number;
  label: string;
  count: number;
  /** Of one piece. */
  price: number;
}

/** A guest of the table, with what was ordered. The items of nobody have a seat without an id. */
export interface TableSeatViewModel {
  id: string;
  nickname: string;
  isGuest: boolean;
  seat: number;
  items: TableSeatItemViewModel[];
  open_price: number;
  open_amount: number;
}

/** Those who have ordered: the guest first, then by place, and last what belongs to nobody. */
export function seatsWithItems(
  seats: readonly TableSeat[],
  ownToken: string,
): TableSeatViewModel[] {
  const rank = ({ id }: TableSeatViewModel) => (id === '' ? 1 : id === ownToken ? -1 : 0);
  return seats
    .filter(({ pos_items }) => pos_items.length)
    .map(({ customer, pos_items }) => {
      const items = pos_items.map(({ id, name_de, name_en, amount, price }) => ({
        id,
        label: localised(name_de, name_en),
        count: amount,
        price: price / 100,
      }));
      return {
        id: customer?.user_token ?? '',
        nickname: customer?.nickname ?? '',
        isGuest: customer?.guest ?? false,
        seat: customer?.place_no ?? 0,
        items,
        open_price: items.reduce((sum, { price, count }) => sum + price * count, 0),
        open_amount: items.reduce((sum, { count }) => sum + count, 0),
      };
    })
    .sort((a, b) => rank(a) - rank(b) || a.seat - b.seat);
}

/** "Ada · Platz 2", or "Gast" without either. */
export function guestName(
  language: CoreLanguageService,
  nickname: string,
  placeNo: number,
): string {
  const name = nickname || language.value('phInHouseLocalBasket_Guest_Label');
  const place = fillPlain(language.value('phInHouseLocalBasket_User_Place'), { placeNo });
  return placeNo ? `${name} · ${place}` : name;
}

/** "24.12.2026 · inkl. 2,00 € Pfand · Käse, 2x Schinken" */
export function lineDetails(
  language: CoreLanguageService,
  money: (amount: number) => string,
  line: { valid_date: number; deposit: number; count: number; extras: readonly ShownExtra[] },
  setPrice?: number,
): string {
  const { valid_date, deposit, count, extras } = line;
  return [
    valid_date && lightFormat(CoreUtils.GetMomentFromInt(valid_date), 'dd.MM.yyyy'),
    deposit > 0 &&
      fillPlain(language.value('phWebshop_Shippingcart_IncludeDeposit_BASE'), {
        deposit: money(deposit * count),
      }),
    setPrice !== undefined && money(setPrice),
    extrasText(extras),
  ]
    .filter(Boolean)
    .join(' · ');
}
