import { inject, Service } from '@angular/core';
import type { WebshopSettings } from '../../store/models/webshop-settings';
import { OrderSettings } from '../../webshop/order/order-settings';
import { GroupCodeInfo, TableHub } from './table-hub';

export class TableQRCodeData {
  /** As the settings have it. */
  qrCode = '';
  location = NaN;
  tableName = '';
  tableNr = '';
}

export interface GroupInfo {
  group_code_info: GroupCodeInfo;
  tableQRCode: TableQRCodeData | null;
}

function indexOf(settings: WebshopSettings) {
  const byCode = new Map<string, TableQRCodeData>();
  const byNumber = new Map<string, TableQRCodeData>();
  for (const { locationId: location, tableQRCode } of settings.customer_location_qrCode ?? []) {
    for (const { qrCode, tableNr, tableName } of tableQRCode ?? []) {
      if (qrCode) {
        const table = { qrCode, location, tableNr: String(tableNr), tableName: tableName ?? '' };
        const code = qrCode.toUpperCase();
        const number = `${location}/${tableNr}`;
        byCode.set(code, byCode.get(code) ?? table);
        byNumber.set(number, byNumber.get(number) ?? table);
      }
    }
  }
  return { settings, byCode, byNumber };
}

/** Finds the table behind a code. Of two equal codes the first counts. */
@Service()
export class TableCodes {
  private readonly settings = inject(OrderSettings);
  private readonly hub = inject(TableHub);
  private index?: ReturnType<typeof indexOf>;

  GetTableQRCodeData(code: string): Promise<TableQRCodeData | null> {
    return this.find('byCode', code.toUpperCase());
  }

  GetTableFromNumber(location: number, tableNr: string | number): Promise<TableQRCodeData | null> {
    return this.find('byNumber', `${location}/${tableNr}`);
  }

  GetGroupcodeInfo(code: string): Promise<GroupCodeInfo> {
    return this.hub.request('GetGroupcodeInfo', GroupCodeInfo, { code });
  }

  /** A group at a table that the settings do not know is not valid. */
  async GetInfoFromGroupcode(code: string): Promise<GroupInfo> {
    const info = await this.GetGroupcodeInfo(code);
    const table = info.valide ? await this.GetTableFromNumber(info.location, info.table_no) : null;
    info.valide = table !== null;
    return { group_code_info: info, tableQRCode: table };
  }

  /** A link can start the app before its settings, as old as the last visit, are brought up to date. */
  private async find(by: 'byCode' | 'byNumber', key: string): Promise<TableQRCodeData | null> {
    if (!(await this.read())[by].has(key)) {
      await this.settings.askBackend();
    }
    return (await this.read())[by].get(key) ?? null;
  }

  private async read() {
    const settings = await this.settings.getWebshopSettings();
    if (this.index?.settings !== settings) {
      this.index = indexOf(settings);
    }
    return this.index;
  }
}
