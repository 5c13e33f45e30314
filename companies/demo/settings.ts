// Everything that belongs to one restaurant company: its customer number, addresses and store
// pages. An entry with the name of one in src/settings/common.ts replaces that one.
import type { CompanyIdentity, CompanySettings } from '../../src/settings/company-settings';

/**
 * The backend, with a closing slash. The demo company lives on the local platform, so its address
 * follows the page's own; yours is a plain text such as 'https://backend.example.com/'.
 */
const home = new URL('/', globalThis.location?.href ?? 'http://localhost:8000/').href;
const customerNumber = 4711;

/** The local platform's stand-in for Adyen's drop-in. Yours are Adyen's files, with their digests. */
const dropIn = {
  style: { href: home + 'pay/drop-in.css', integrity: '', crossorigin: 'anonymous' },
  script: { src: home + 'pay/drop-in.js', integrity: '', crossorigin: 'anonymous' },
  google_script: { src: '' },
};

export const company: CompanySettings = {
  TesCusNumber: customerNumber,
  CustomerName: 'Brivola',
  /** Ends with a slash. */
  QuendoServer: { BaseURI: home, ClientID: 'Quendo' },
  ImageServerURI: home + 'ImageHandler.ashx',
  IntentScheme: 'quendo' + customerNumber,
  /** What a backend address ends with; only such addresses get health checks and error dialogs. */
  BackendDomain: new URL(home).host + '/',
  /** Push-hub addresses must be below one of these; "*" stands for one label of a host. */
  HubAddresses: [home],
  RouteServiceURI: home + 'maps',
  /** Shows an order's digital receipt below its code; without a closing slash. */
  ReceiptServiceURI: home + 'receipt',
  /** Shows a customer card's code when the customer record names no page for it. */
  CardCodePage: home + 'Codes.aspx',
  checkout: { in_test_mode: false, adyen: dropIn, adyen_test: dropIn },
  /** The hosts from which the script of wallee's payment page may be loaded. */
  PaymentPageHosts: [new URL(home).host],
  /** Payment pages that may open without TLS. Leave it empty: only the local platform needs it. */
  PlainPaymentOrigins: [new URL(home).origin],
  storeURL: {
    GooglePlayStore: home + 'store/android',
    AppleStore: home + 'store/ios',
  },
};

export const AppIdentity: CompanyIdentity = {
  title: 'Brivola',
  /** Title of the digital menu. */
  plavoTitle: '',
  company: 'Brivola',
  version: '1.5.0915',
  meta_description: '',
  meta_pixel: '',
};
