import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { CoreUtils } from '../core/utilities/core-utils';

/** One delivery address of the customer. */
export class CustomerFurtherAddress {
  /** Identifies the address at the backend. */
  token!: string;
  address_type!: number;
  co!: string;
  address!: string;
  addition!: string;
  zip!: string;
  city!: string;
  country!: string;
  telefon!: string;
}

const addressFields = [
  'addition',
  'address',
  'address_type',
  'city',
  'co',
  'country',
  'telefon',
  'token',
  'zip',
] as const satisfies (keyof CustomerFurtherAddress)[];

const backendFields = [
  'is_testuser',
  'name',
  'fname',
  'bday_ymd',
  'gender',
  'zip_code',
  'card_number',
  'card_url',
  'email',
  'login_provider',
  'changed_at_ymd',
  'changed_at_hms',
  'changed_by',
  'pe',
  'discount',
  'prefix',
  'is_company',
  'co',
  'address',
  'addition',
  'city',
  'country',
  'telephone1',
  'telephone2',
  'telephone_mobile',
  'fax',
  'telephone1_start_time',
  'telephone1_end_time',
  'telephone2_start_time',
  'telephone2_end_time',
  'tag_disliked_ids',
  'tag_liked_ids',
] as const satisfies (keyof UserInfo)[];

/** Shorter texts are no card numbers and no addresses. */
const shortestCardText = 10;

/** What the guest may change of the record, apart from the addresses. */
export type PersonalData = Pick<UserInfo, 'name' | 'fname' | 'bday_ymd' | 'gender' | 'zip_code'>;

/** The customer record as the app keeps it. Everything but the first three comes from the backend. */
export class UserInfo {
  /** Filled from the backend at least once. */
  loaded = false;
  /** The guest changed personal data that still has to be sent. */
  need_upload = false;
  /** The data to restore when the backend refuses the pending change. */
  before_change?: PersonalData;
  /** Test users also see what is released but not yet public. */
  is_testuser = false;

  prefix!: string;
  fname!: string;
  name!: string;
  bday_ymd!: number;
  gender!: number;
  email!: string;
  is_company!: boolean;
  login_provider!: string;

  co!: string;
  address!: string;
  addition!: string;
  zip_code!: string;
  city!: string;
  country!: string;

  telephone1!: string;
  telephone2!: string;
  telephone_mobile!: string;
  fax!: string;
  telephone1_start_time!: string;
  telephone1_end_time!: string;
  telephone2_start_time!: string;
  telephone2_end_time!: string;

  card_number!: string;
  card_url!: string;
  /** Price level; -1 or empty: none. */
  pe!: number;
  /** In percent. */
  discount!: number;

  tag_liked_ids!: number[];
  tag_disliked_ids!: number[];

  changed_at_ymd!: number;
  changed_at_hms!: number;
  changed_by!: string;

  further_addresses?: CustomerFurtherAddress[];

  get changed_at(): Date {
    return CoreUtils.GetMomentFromInt(this.changed_at_ymd, this.changed_at_hms);
  }

  /** "" without a card. */
  get card_qr_code_url(): string {
    const { card_number, card_url } = this;
    if (!card_number || card_number.length < shortestCardText) {
      return '';
    }
    if (card_url && card_url.length >= shortestCardText) {
      return card_url + card_number;
    }
    const { CardCodePage, TesCusNumber } = AppEnvironmentConfig;
    return `${CardCodePage}?TSNR=${TesCusNumber}&TSGS=${card_number}`;
  }

  /**
   * Merges what the backend sent. A whole record also clears values; from any other reply only
   * filled values are taken.
   */
  static ReadFromModel(target: UserInfo, record: Partial<UserInfo>, isWhole = false): void {
    target.loaded = true;
    target.need_upload = false;
    copyFields(target, record, backendFields, isWhole);
    if (record.further_addresses) {
      target.further_addresses = record.further_addresses.map((address) => {
        const copy = new CustomerFurtherAddress();
        copyFields(copy, address, addressFields);
        return copy;
      });
    }
  }
}

/** Whether a reply holds anything, with texts and lists where the app relies on them. */
export function isCustomerRecord(reply: Partial<UserInfo>): boolean {
  const texts = [reply.fname, reply.name, reply.email, reply.card_number];
  const lists = [reply.further_addresses, reply.tag_liked_ids, reply.tag_disliked_ids];
  return (
    Object.keys(reply).length > 0 &&
    texts.every((text) => typeof (text ?? '') === 'string') &&
    lists.every((list) => Array.isArray(list ?? []))
  );
}

function copyFields<T extends object>(
  target: T,
  source: Partial<T>,
  fields: readonly (keyof T)[],
  withCleared = false,
): void {
  for (const field of fields) {
    const value = source[field];
    if (withCleared ? !CoreUtils.IsNull(value) : value) {
      target[field] = value as T[keyof T];
    }
  }
}
