import type { common } from './common';

/** What a company's `settings.ts` says. An entry of `common.ts` that it names replaces that one. */
export interface CompanySettings extends Partial<typeof common> {
  TesCusNumber: number;
  CustomerName: string;
  /** The address ends with a slash. */
  QuendoServer: { BaseURI: string; ClientID: string };
  ImageServerURI: string;
  IntentScheme: string;
  BackendDomain: string;
  RouteServiceURI: string;
  ReceiptServiceURI: string;
  CardCodePage: string;
}

export interface CompanyIdentity {
  title: string;
  /** Title of the digital menu. */
  plavoTitle: string;
  company: string;
  version: string;
  meta_description: string;
  meta_pixel: string;
}
