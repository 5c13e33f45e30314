import { SOTService } from '../../service/sot.service';

/** Whether the kiosk shows product tags and their filter, and opens the filter once in each order. */
export function itemTagSettings(sot: SOTService) {
  const settings = sot.GetWebshopSettings();
  return {
    isItemTagEnabled: !!settings.is_itemtag_sot_enabled,
    isItemtagForced: !!settings.is_itemtag_sot_forced,
  };
}

/** The key of the text that says whether the prices on the menu include the deposit. */
export function depositKey(sot: SOTService): string {
  return sot.deposit_view ? 'details_incl_deposit' : 'details_plus_deposit';
}
