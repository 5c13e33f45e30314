import { DateFormat, StatusBarTextStyle } from '../app/core/enumerations';

interface CheckoutFiles {
  style: { href: string; integrity: string; crossorigin: string };
  script: { src: string; integrity: string; crossorigin: string };
  google_script: { src: string };
}

/** Empty addresses: a company that takes payments in the browser sets them in its `settings.ts`. */
const noCheckoutFiles: CheckoutFiles = {
  style: { href: '', integrity: '', crossorigin: 'anonymous' },
  script: { src: '', integrity: '', crossorigin: 'anonymous' },
  google_script: { src: '' },
};

export const common = {
  /** The phone shell serves the shipped files by page-relative web paths. */
  useNewAndroidVersion: true,
  storeVersion: 8,
  StatusBarTextStyle: StatusBarTextStyle.styleLightContent as StatusBarTextStyle,
  /** Without a key the locations stand on a plain map of the app's own. */
  GoogleAPIKey: '',
  MapScriptURI: 'https://maps.googleapis.com/maps/api/js',
  debug: {
    remoteDebugging: false,
    remoteDebuggingUrl: '',
    mobileUseConsoleLogToo: true,
  },
  /** 0 errors only, 1 also info, 2 also debug. */
  log: { level: 0 },
  /** Base64url, 87 characters; only the message tests of builds for developers use it. */
  webPushPublicKey: '',
  storeURL: { GooglePlayStore: '', AppleStore: '' },
  checkout: {
    in_test_mode: false,
    adyen: noCheckoutFiles,
    adyen_test: noCheckoutFiles,
  },
  /** Push-hub addresses must be below one of these; "*" stands for one label of a host. */
  HubAddresses: [] as string[],
  /** The hosts from which the script of wallee's payment page may be loaded. */
  PaymentPageHosts: [] as string[],
  /** Payment pages open over TLS only, but for these origins. */
  PlainPaymentOrigins: [] as string[],
  /** The receipt service of builds that are not for production; empty: the company's own. */
  ReceiptTestServiceURI: '',
  DatePickerFormat: DateFormat.DDMMYYYY,
  /** What a coupon's address begins with. Its QR code holds only the rest, "TSAR=" and the code. */
  CouponCodePrefix: 'https://coupon.example/?',
  BonusActionInterval: 5000,
  production: true,
};
