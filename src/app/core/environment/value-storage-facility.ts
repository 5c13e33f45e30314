import { Observable } from 'rxjs';

export interface ValueStorageChange {
  hive: number;
  key: string;
}

/** The app's small named values. The store implements it; the shell binds the two together. */
export abstract class ValueStorageFacility {
  abstract readonly ObserveChanges: Observable<ValueStorageChange[]>;
  /** Keys that another tab has changed; this one then has their new values. */
  abstract readonly ObserveOtherTabs: Observable<string[]>;
  abstract get<T = unknown>(hive: number, key: string): Promise<T | undefined>;
  abstract set(hive: number, key: string, value: unknown): Promise<void>;
  abstract remove(hive: number, key: string): Promise<void>;
  abstract removeAll(hive: number): Promise<void>;
}

/** What belongs to the signed-in guest and goes with the sign-in. */
export const UserLocalKeys = ['quendoAuthData', 'webVoucherBalance', 'BonuspointsDataModel'];

/** The last order outlives the sign-in. What it says about a customer goes with that customer. */
export const lastOrderKey = 'WebshopLastOrderInfo';

/** The orders that have gone out. The name is from when only an unconfirmed one was kept. */
export const sentOrdersKey = 'WebshopUnconfirmedOrder';
