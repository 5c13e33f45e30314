// A company whose shop is served from 127.3.x.y and whose backend answers on 127.0.x.y.
import type { CompanyIdentity, CompanySettings } from '../../src/settings/company-settings';

/**
 * Outside a browser there is no location, and the default address stands in.
 */
const shop = globalThis.location?.hostname ?? '127.3.0.1';
const backend = `http://${shop.replace(/^127\.3\./, '127.0.')}:8000/`;

export const company: CompanySettings = {
  TesCusNumber: 4711,
  CustomerName: 'Rossana',
  QuendoServer: { BaseURI: backend, ClientID: 'Quendo' },
  ImageServerURI: backend + 'ImageHandler.ashx',
  IntentScheme: 'rossana',
  BackendDomain: new URL(backend).host + '/',
  RouteServiceURI: backend + 'maps',
  ReceiptServiceURI: backend + 'receipt',
  CardCodePage: backend + 'Codes.aspx',
  PaymentPageHosts: [],
  PlainPaymentOrigins: [],
};

/**
 * The webshop's title is compared with this one, ampersand included, in second-company.spec.ts.
 */
export const AppIdentity: CompanyIdentity = {
  title: 'Rossana & Figli',
  plavoTitle: '',
  company: 'Rossana',
  version: '1.5.0915',
  meta_description: 'Pizza "al taglio"',
  meta_pixel: '',
};
