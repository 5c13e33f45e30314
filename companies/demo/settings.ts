// Everything that belongs to one restaurant company: its customer number, addresses and store
// pages. An entry with the name of one in src/settings/common.ts replaces that one.

/**
 * The backend, with a closing slash. The demo company lives on the local platform, so its address
 * follows the page's own; yours is a plain text such as 'https://backend.example.com/'.
 */
const home = new URL('/', globalThis.location?.href ?? 'http://localhost:8000/').href;
const customerNumber = 4711;

export const company = {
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
  storeURL: {
    GooglePlayStore: home + 'store/android',
    AppleStore: home + 'store/ios',
  },
};

export const AppIdentity = {
  title: 'Brivola',
  /** Title of the digital menu. */
  plavoTitle: '',
  company: 'Brivola',
  version: '1.5.0915',
  meta_description: '',
  meta_pixel: '',
};
