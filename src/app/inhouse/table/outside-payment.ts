import { sentOrdersKey, ValueStorageFacility } from '../../core/environment/value-storage-facility';

const hive = 0;
/** The browser keeps it for one tab, also while that tab shows the pages of others. */
const tabKey = 'OutsidePayment';
/** Milliseconds in which a payment service's page is left or paid on. */
const patience = 30 * 60_000;

/** What the records of the sent orders say of a payment at a table. */
interface SentPayment {
  sentAt: number;
  isOutside?: boolean;
  isAtTable?: boolean;
  isTaken?: boolean;
}

/** To be called before this tab shows a payment service's page. */
export function rememberLeaving(sentAt: number): void {
  try {
    sessionStorage.setItem(tabKey, String(sentAt));
  } catch {
    // Without a storage this tab counts as another one.
  }
}

function isBackFrom(sentAt: number): boolean {
  try {
    return sessionStorage.getItem(tabKey) === String(sentAt);
  } catch {
    return false;
  }
}

/**
 * Whether the guest may be paying for dishes of the table on a page that another tab has gone to,
 * or that a phone has opened before the app was ended.
 */
export async function isPaidElsewhere(storage: ValueStorageFacility): Promise<boolean> {
  const orders = await storage.get<SentPayment[]>(hive, sentOrdersKey).catch(() => undefined);
  const payment = [orders ?? []].flat().findLast(({ isAtTable }) => isAtTable);
  return (
    !!payment?.isOutside &&
    payment.isTaken === undefined &&
    Date.now() < payment.sentAt + patience &&
    !isBackFrom(payment.sentAt)
  );
}
