import { randomUUID } from 'node:crypto';
import { stampMembers, stampOf } from './stamps.ts';

export interface FurtherAddress {
  token: string;
  address_type: 1;
  co: string;
  address: string;
  addition: string;
  zip: string;
  city: string;
  country: string;
  telefon: string;
}

const emptyRecord = {
  prefix: '',
  fname: '',
  name: '',
  bday_ymd: 0,
  gender: 0,
  email: '',
  is_company: false,
  login_provider: 'Quendo',
  is_testuser: false,
  co: '',
  address: '',
  addition: '',
  zip_code: '',
  city: '',
  country: '',
  telephone1: '',
  telephone2: '',
  telephone_mobile: '',
  fax: '',
  telephone1_start_time: '',
  telephone1_end_time: '',
  telephone2_start_time: '',
  telephone2_end_time: '',
  card_number: '',
  card_url: '',
  /** Price level; -1 for none. */
  pe: -1,
  /** Percent. */
  discount: 0,
  tag_liked_ids: [] as number[],
  tag_disliked_ids: [] as number[],
  further_addresses: [] as FurtherAddress[],
  changed_by: '',
};

export type CustomerRecord = typeof emptyRecord;

export interface Account {
  /**
   * The key of the account's likes, ratings and orders. Not reused after the account is deleted.
   */
  id: string;
  /** A customer's address in lower case, or a device token. */
  name: string;
  password?: string;
  activated: boolean;
  record: CustomerRecord;
}

export interface NewCustomer {
  mail: string;
  /** Missing for a customer who signs in through an outside provider. */
  password?: string;
  activated?: boolean;
  record?: Partial<CustomerRecord>;
}

/** Customers, and the phones that are used without an account. */
export class Accounts {
  private readonly accounts = new Map<string, Account>();

  find(mail: string): Account | undefined {
    return this.accounts.get(mail.toLowerCase());
  }

  all(): Account[] {
    return [...this.accounts.values()];
  }

  add({ mail, password, activated = true, record }: NewCustomer): Account {
    return this.keep({ name: mail.toLowerCase(), password, activated }, { email: mail, ...record });
  }

  ofDevice(token: string): Account {
    return this.accounts.get(token) ?? this.keep({ name: token, activated: true });
  }

  remove({ name }: Account): void {
    this.accounts.delete(name);
  }

  change(account: Account, values: Partial<CustomerRecord>): void {
    Object.assign(account.record, values, stampMembers('changed_at', stampOf(new Date())));
  }

  private keep(
    account: Omit<Account, 'id' | 'record'>,
    values: Partial<CustomerRecord> = {},
  ): Account {
    const kept = { ...account, id: randomUUID(), record: structuredClone(emptyRecord) };
    this.change(kept, values);
    this.accounts.set(kept.name, kept);
    return kept;
  }
}
