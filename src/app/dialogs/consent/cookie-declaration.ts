/** One row of the cookie table. */
export interface CookieDeclarationRow {
  service: string;
  /**
   * Listed by name, with service and active, in displayedColumns of CookiePolicyComponent. A
   * rename has to reach those strings as well.
   */
  cookieName: string;
  /**
   * Named as a string in shortDetails of CookiePolicyComponent, as are company, technology,
   * validity and country; renaming one of them means changing that list too.
   */
  URL: string;
  company: string;
  /**
   * Display text in the reader's language, such as “One year”, not a duration to calculate with.
   */
  validity: string;
  technology: string;
  /**
   * The title leads in and the items follow. CookiePolicyComponent.collected() names content1 to
   * content5 one by one and drops those left out, so a sixth item would stay invisible until it is
   * added there too.
   */
  dataCollect: {
    title: string;
    content1?: string;
    content2?: string;
    content3?: string;
    content4?: string;
    content5?: string;
  };
  dataRecipient: string;
  /**
   * The title is the phrase that leads up to the address, not the officer's name.
   */
  dataProtectionOfficer: { title: string; email: string };
  /** Address of the processor's privacy policy. */
  dataProcessors: string;
  /**
   * The title cites the article of the GDPR, the content gives the reason in one sentence.
   */
  rightTerms: { title: string; content: string };
  /**
   * Written out in the reader's language, not a country code.
   */
  country: string;
  /** A necessary cookie; the others are the visitor's choice. */
  active: boolean;
  description: string;
}

/** Picks the text of the reader's language. */
type Choose = (german: string, english: string) => string;

/**
 * Ties three places together: the row from pixelCookies(), the id of the check box that
 * handleCheckmarkChange() accepts, and the cookie that MetaPixelService deletes. That service
 * keeps a constant of its own with the same text, so both must change together.
 */
export const pixelCookieName = '_fbp';

/**
 * Gives the introduction as one finished string. It does not depend on which providers are active,
 * so the component can show it before the settings have been read.
 */
export function declaration(text: Choose): string {
  return text(
    'Sobald Du unsere Anwendung öffnest, erfassen die beteiligten Dienste automatisch allgemeine Informationen, die Dein Browser mitschickt, etwa seine Version, das Betriebssystem und die Uhrzeit. Ohne diese Technik könnten wir Dir weder die Speisekarte zeigen noch Deine Bestellung annehmen. Deshalb lässt sie sich nicht abschalten. In unserer Datenschutzerklärung heißt diese Verarbeitung „essenziell“.',
    'As soon as you open our app, the services involved automatically collect general information that your browser sends along, such as its version, the operating system and the time. Without this technology we could neither show you the menu nor take your order. That is why it cannot be switched off. Our privacy policy calls this processing “essential”.',
  );
}

/**
 * Builds the rows for Adyen in the language that the callback picks. The texts are chosen during
 * the call and the rows then hold plain strings, so another language needs another call. Each call
 * also makes new row objects, which matters to CookiePolicyComponent.toggle(), because it compares
 * rows by identity.
 */
export function adyenCookies(text: Choose): CookieDeclarationRow[] {
  // What both rows have in common. It is no complete row: cookieName, validity, description,
  // dataCollect and rightTerms are missing, and the compiler demands them where the rows are put
  // together below.
  const service = {
    service: 'Adyen',
    URL: 'https://www.adyen.com',
    company: 'Adyen N.V., Simon Carmiggeltstraat 6-50, 1011 DJ Amsterdam',
    technology: text('Cookie der Bezahlseite', 'Cookie of the payment page'),
    dataRecipient: 'Adyen N.V.',
    dataProtectionOfficer: {
      title: text('Schreib eine E-Mail an', 'Send an e-mail to'),
      email: 'dpo@adyen.com',
    },
    dataProcessors: 'https://www.adyen.com/policies-and-disclaimer/privacy-policy',
    country: text('Niederlande (EU)', 'Netherlands (EU)'),
    active: true,
  };
  // The spread stands first in each row, so a property written after it would win over the shared
  // one. The copy is shallow: both rows point to the same dataProtectionOfficer object, and
  // changing it through one row would change the other. The rows differ in their legal basis,
  // which is why rightTerms is not shared: lit. b (carrying out the payment) for JSESSIONID, lit.
  // f (protection against fraud) for _rp_uid.
  return [
    {
      ...service,
      cookieName: 'JSESSIONID',
      validity: text('Bis Du den Browser schließt', 'Until you close the browser'),
      description: text(
        'Hält Dich während der Zahlung auf demselben Server, damit sie nicht abbricht.',
        'Keeps you on the same server while you pay, so that the payment is not interrupted.',
      ),
      dataCollect: {
        title: text('Beim Bezahlen:', 'When you pay:'),
        content1: text('Kennung der Sitzung', 'Session identifier'),
        content2: text('IP-Adresse', 'IP address'),
      },
      rightTerms: {
        title: text('Art. 6 Abs. 1 lit. b DSGVO', 'Art. 6(1)(b) GDPR'),
        content: text(
          'Wir brauchen die Daten, um Deine Zahlung auszuführen.',
          'We need the data to carry out your payment.',
        ),
      },
    },
    {
      ...service,
      cookieName: '_rp_uid',
      validity: text('Ein Jahr', 'One year'),
      description: text(
        'Hilft der Risikoprüfung, Betrug zu erkennen, und schützt damit auch Dein Geld.',
        'Helps the risk system to recognise fraud and so protects your money too.',
      ),
      dataCollect: {
        title: text('Beim Bezahlen:', 'When you pay:'),
        content1: text('Zufällige Kennung Deines Geräts', 'Random identifier of your device'),
        content2: text('IP-Adresse', 'IP address'),
        content3: text('Browser und Betriebssystem', 'Browser and operating system'),
        content4: text('Größe des Bildschirms', 'Screen size'),
        content5: text('Zeitpunkt der Zahlung', 'Time of the payment'),
      },
      rightTerms: {
        title: text('Art. 6 Abs. 1 lit. f DSGVO', 'Art. 6(1)(f) GDPR'),
        content: text(
          'Unser berechtigtes Interesse ist der Schutz vor Betrug.',
          'Our legitimate interest is protection against fraud.',
        ),
      },
    },
  ];
}

/**
 * Builds seven rows: five for cookies of the payment page itself and two for Google Analytics on
 * that page. They come from two different templates because provider, recipient, country and legal
 * basis differ between the groups.
 */
export function walleeCookies(text: Choose): CookieDeclarationRow[] {
  const session = text('Bis Du den Browser schließt', 'Until you close the browser');
  // Template of the first five rows. Unlike the Adyen rows they share validity and rightTerms too,
  // so a cookie that lasts longer than the session has to set its own validity after the spread.
  const paymentPage = {
    service: 'wallee',
    URL: 'https://wallee.com',
    company: 'wallee AG, General-Guisan-Strasse 47, 8400 Winterthur',
    technology: text('Cookie der Bezahlseite', 'Cookie of the payment page'),
    validity: session,
    dataRecipient: 'wallee AG',
    dataProtectionOfficer: {
      title: text('Schreib eine E-Mail an', 'Send an e-mail to'),
      email: 'info@wallee.com',
    },
    dataProcessors: 'https://wallee.com',
    rightTerms: {
      title: text('Art. 6 Abs. 1 lit. b DSGVO', 'Art. 6(1)(b) GDPR'),
      content: text(
        'Wir brauchen die Daten, um Deine Zahlung auszuführen.',
        'We need the data to carry out your payment.',
      ),
    },
    country: text('Schweiz', 'Switzerland'),
    active: true,
  };
  // Fills dataCollect for a payment page cookie: the caller gives the one item that is special to
  // it, and the IP address always follows as second item. For the language cookie the result is
  // the title, “Chosen language” and “IP address”; content3 to content5 stay undefined and are not
  // listed.
  const collected = (content1: string) => ({
    title: text('Beim Bezahlen:', 'When you pay:'),
    content1,
    content2: text('IP-Adresse', 'IP address'),
  });
  // Template of the two analytics rows. It has description and dataCollect already, since both
  // cookies serve the same purpose, but no validity: _ga lasts two years and _gid 24 hours, so
  // each row adds its own.
  const analytics = {
    service: 'Google Analytics',
    URL: 'https://marketingplatform.google.com/about/analytics/',
    company: 'Google LLC, 1600 Amphitheatre Parkway, Mountain View, CA 94043',
    technology: text('Cookie der Webanalyse', 'Web analytics cookie'),
    description: text(
      'Zählt, wie oft die Bezahlseite aufgerufen wird, damit Fehler und Engpässe auffallen.',
      'Counts how often the payment page is opened, so that faults and bottlenecks are noticed.',
    ),
    dataCollect: {
      title: text('Auf der Bezahlseite:', 'On the payment page:'),
      content1: text('Zufällige Kennung Deines Browsers', 'Random identifier of your browser'),
      content2: text('Gekürzte IP-Adresse', 'Shortened IP address'),
      content3: text('Browser und Betriebssystem', 'Browser and operating system'),
      content4: text('Aufgerufene Seiten und Uhrzeit', 'Pages opened and time'),
    },
    dataRecipient: 'Google LLC',
    dataProtectionOfficer: {
      title: text('Schreib eine E-Mail an', 'Send an e-mail to'),
      email: 'data-protection-office@google.com',
    },
    dataProcessors: 'https://policies.google.com/privacy',
    rightTerms: {
      title: text('Art. 6 Abs. 1 lit. f DSGVO', 'Art. 6(1)(f) GDPR'),
      content: text(
        'Das berechtigte Interesse ist eine Bezahlseite, die zuverlässig funktioniert.',
        'The legitimate interest is a payment page that works reliably.',
      ),
    },
    country: text('Vereinigte Staaten', 'United States'),
    active: true,
  };
  // The table keeps this order, as getTableData() spreads the rows without sorting them. Payment
  // page cookies therefore come before the analytics ones.
  return [
    {
      ...paymentPage,
      cookieName: 'wallee-context',
      description: text(
        'Merkt sich, zu welcher Bestellung die geöffnete Bezahlseite gehört.',
        'Remembers which order the open payment page belongs to.',
      ),
      dataCollect: collected(text('Kennung des Vorgangs', 'Identifier of the transaction')),
    },
    {
      ...paymentPage,
      cookieName: 'XSRF-TOKEN',
      description: text(
        'Stellt sicher, dass nur Du das Formular der Bezahlseite abschicken kannst.',
        'Makes sure that nobody but you can submit the form of the payment page.',
      ),
      dataCollect: collected(text('Zufälliger Einmalschlüssel', 'Random one-time key')),
    },
    {
      ...paymentPage,
      cookieName: 'language',
      description: text(
        'Zeigt die Bezahlseite in Deiner Sprache.',
        'Shows the payment page in your language.',
      ),
      dataCollect: collected(text('Gewählte Sprache', 'Chosen language')),
    },
    {
      ...paymentPage,
      cookieName: 'timezone',
      description: text(
        'Zeigt Datum und Uhrzeit Deiner Zahlung so, wie sie bei Dir gelten.',
        'Shows date and time of your payment as they are where you are.',
      ),
      dataCollect: collected(text('Name der Zeitzone', 'Name of the time zone')),
    },
    {
      ...paymentPage,
      cookieName: 'timezone-offset',
      description: text(
        'Hilft bei der Uhrzeit, wenn der Name der Zeitzone unbekannt ist.',
        'Helps with the time when the name of the time zone is unknown.',
      ),
      dataCollect: collected(text('Abstand zur Weltzeit', 'Difference from universal time')),
    },
    { ...analytics, cookieName: '_ga', validity: text('Zwei Jahre', 'Two years') },
    { ...analytics, cookieName: '_gid', validity: text('24 Stunden', '24 hours') },
  ];
}

/**
 * Gives the one row with active set to false, the cookie that the visitor may refuse. The flag
 * says that there is a choice, not what was chosen; the current choice is in cookieChecked of
 * CookiePolicyComponent. The result is an array although it holds one row, so that it can be
 * spread like the other groups.
 */
export function pixelCookies(text: Choose): CookieDeclarationRow[] {
  return [
    {
      service: 'Meta Pixel',
      cookieName: pixelCookieName,
      URL: 'https://www.facebook.com/business/tools/meta-pixel',
      company: 'Meta Platforms Ireland Limited, Merrion Road, Dublin 4, D04 X2K5',
      validity: text('Drei Monate', 'Three months'),
      technology: text('Cookie und Zählpixel', 'Cookie and tracking pixel'),
      dataCollect: {
        title: text('Während Deines Besuchs:', 'During your visit:'),
        content1: text('Zufällige Kennung Deines Browsers', 'Random identifier of your browser'),
        content2: text('IP-Adresse', 'IP address'),
        content3: text('Browser und Betriebssystem', 'Browser and operating system'),
        content4: text('Aufgerufene Seiten und Uhrzeit', 'Pages opened and time'),
      },
      dataRecipient: 'Meta Platforms Ireland Limited',
      dataProtectionOfficer: {
        title: text('Schreib eine E-Mail an', 'Send an e-mail to'),
        email: 'impressum-support@support.facebook.com',
      },
      dataProcessors: 'https://www.facebook.com/privacy/policy/',
      rightTerms: {
        title: text('Art. 6 Abs. 1 lit. a DSGVO', 'Art. 6(1)(a) GDPR'),
        content: text(
          'Nur mit Deiner Einwilligung. Du kannst sie hier jederzeit zurücknehmen.',
          'Only with your consent. You can withdraw it here at any time.',
        ),
      },
      country: text('Irland (EU)', 'Ireland (EU)'),
      active: false,
      description: text(
        'Zeigt uns, welche Anzeigen Gäste zu uns führen, damit Du passendere siehst.',
        'Shows us which ads bring guests to us, so that you see more fitting ones.',
      ),
    },
  ];
}
