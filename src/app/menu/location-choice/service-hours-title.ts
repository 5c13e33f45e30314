import { WebShopMode } from '../../core/enumerations';

const titles: Partial<Record<WebShopMode, string>> = {
  [WebShopMode.Delivery]: 'phGlobal_Delivery_openTime',
  [WebShopMode.TakeAway]: 'phGlobal_Pickup_openTime',
};

/** Text key of what a location's hours are called while ordering. */
export function serviceHoursTitle(mode: WebShopMode): string {
  return titles[mode] ?? 'phGlobal_OpenTime';
}
