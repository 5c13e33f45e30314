/*
 * Puts together the whole in-memory state of one company, so constructing a new instance is enough
 * to start afresh. The content store is handed to vouchers, orders and tables, and the hub to
 * tables, so these parts work on the same data. The constructor then registers the hub methods and
 * fills in the demo data.
 */
import { Accounts } from './accounts.ts';
import { Orders } from './checkout/orders.ts';
import { ContentStore } from './content.ts';
import type { LoggedRequest, ScriptedAnswer } from './control.ts';
import { demoCompany } from './data/index.ts';
import { demoCustomers } from './data/customers.ts';
import { Phones } from './device/device.ts';
import { Hub } from './hub.ts';
import { Mailbox } from './mailbox.ts';
import { SignIns } from './sign-ins.ts';
import { tableMethods } from './tables/methods.ts';
import { Tables } from './tables/tables.ts';
import { Vouchers } from './vouchers.ts';
import { demoVouchers } from './data/loyalty.ts';

/** One restaurant company with its guests, in memory, and what tests want to know or change. */
export class Platform {
  readonly content = new ContentStore();
  readonly accounts = new Accounts();
  /**
   * Fields are set from top to bottom, so whatever a constructor is given here has to be declared
   * above it.
   */
  readonly vouchers = new Vouchers(this.content);
  readonly orders = new Orders(this.content, this.vouchers);
  readonly signIns = new SignIns();
  readonly mailbox = new Mailbox();
  readonly phones = new Phones();
  readonly hub = new Hub();
  readonly tables = new Tables(this.content, this.hub);
  readonly requests: LoggedRequest[] = [];
  readonly scripted: ScriptedAnswer[] = [];

  /** `home` is the address at which it is served. */
  constructor(home: string) {
    for (const [name, method] of Object.entries(tableMethods(this.tables))) {
      this.hub.methods.set(name, method);
    }
    demoCompany(home).forEach((seed) => this.content.put(seed));
    demoVouchers.forEach((voucher) => this.vouchers.issue(voucher));
    for (const { content, ...customer } of demoCustomers()) {
      const { id } = this.accounts.add(customer);
      // The id that the account has just been given replaces any key of the seed, which ties the
      // record to this customer.
      content.forEach((seed) => this.content.put({ ...seed, key: id }));
    }
  }
}
