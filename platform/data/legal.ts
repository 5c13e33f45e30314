/*
 * Supplies the legal texts in German and English as two content seeds. The three Text constants
 * pass through markup while the module loads, so they hold finished HTML by the time legalTexts
 * reads them. That makes the order matter: the constants and the shared version must stand above
 * legalTexts, whereas markup is a function declaration and could stand anywhere. Nothing is
 * computed later, and importers share the one array.
 */
import type { ContentSeed } from './index.ts';

/**
 * Both languages are required, so a text without its translation fails to compile. legalTexts
 * reads de into text_html_de and en into text_html_en.
 */
interface Text {
  de: string;
  en: string;
}

/** Headings and paragraphs as the backend sends them. */
function markup(sections: Record<string, string>): string {
  // Object.entries keeps the order in which the headings are written, except that a heading made
  // of digits alone would jump to the front. Headings and texts go in as HTML, which the line
  // breaks and links in imprint depend on, so a literal ampersand or angle bracket has to be
  // written as an entity. Each text lands inside a paragraph element and may therefore hold inline
  // markup only. An empty record gives an empty string.
  return Object.entries(sections)
    .map(([heading, text]) => `<h2>${heading}</h2><p>${text}</p>`)
    .join('');
}

/**
 * The keys are the visible headings, so each language has keys of its own and nothing pairs them
 * up. Keep the sections in the same order by hand when adding or moving one.
 */
const imprint: Text = {
  de: markup({
    Anbieter: 'Brivola GmbH<br>Hussenstraße 12<br>78462 Konstanz',
    'Vertreten durch': 'Samira Aydin und Jonas Keller',
    Kontakt:
      'Telefon: <a href="tel:+491713920011">+49 171 3920011</a><br>E-Mail: <a href="mailto:hallo@brivola.example">hallo@brivola.example</a>',
    Register: 'Amtsgericht Freiburg, HRB 000000<br>USt-IdNr. DE000000000',
    'Verantwortlich für den Inhalt': 'Samira Aydin, Anschrift wie oben',
    Streitbeilegung:
      'An Verfahren vor einer Verbraucherschlichtungsstelle nehmen wir nicht teil. Sprich uns an, wir finden eine Lösung.',
  }),
  en: markup({
    Provider: 'Brivola GmbH<br>Hussenstraße 12<br>78462 Konstanz, Germany',
    'Represented by': 'Samira Aydin and Jonas Keller',
    Contact:
      'Phone: <a href="tel:+491713920011">+49 171 3920011</a><br>E-mail: <a href="mailto:hallo@brivola.example">hallo@brivola.example</a>',
    Register: 'Freiburg local court, HRB 000000<br>VAT ID DE000000000',
    'Responsible for the content': 'Samira Aydin, address as above',
    Disputes:
      'We do not take part in consumer arbitration proceedings. Talk to us and we will find a solution.',
  }),
};

/**
 * The promise to show deposits separately has its counterpart in menu.ts, where a deposit is a pf
 * note and not part of the price. Quotation marks inside the texts are typographic, so they never
 * end the string literal.
 */
const termsOfUse: Text = {
  de: markup({
    'Deine Bestellung':
      'Mit dem Tippen auf „Kaufen“ bestellst Du verbindlich. Der Vertrag kommt zustande, sobald das Restaurant Deine Bestellung annimmt.',
    'Preise und Pfand':
      'Alle Preise enthalten die Mehrwertsteuer. Pfand weisen wir einzeln aus und zahlen es zurück, wenn Du das Gefäß zurückbringst.',
    'Abholen und Liefern':
      'Die genannten Zeiten sind unsere beste Schätzung. Wird es deutlich später, rufen wir Dich an.',
    Bezahlen: 'Du bezahlst beim Bestellen oder, wo wir es anbieten, bei der Übergabe.',
    Widerruf:
      'Frisch zubereitetes Essen kann man nicht zurückgeben. Stimmt etwas nicht, sag uns Bescheid, dann machen wir es wieder gut.',
    Gutscheine:
      'Gutscheine gelten drei Jahre ab dem Ende des Jahres, in dem sie gekauft wurden. Guthaben zahlen wir nicht aus.',
    Altersfreigabe:
      'Alkohol geben wir nur an Erwachsene ab und fragen im Zweifel nach dem Ausweis.',
  }),
  en: markup({
    'Your order':
      'By tapping “Buy” you place a binding order. The contract is concluded once the restaurant accepts it.',
    'Prices and deposits':
      'All prices include VAT. Deposits are shown separately and paid back when you return the container.',
    'Pickup and delivery':
      'The times we give are our best estimate. If it gets much later, we will call you.',
    Payment: 'You pay when ordering or, where we offer it, on handover.',
    Withdrawal:
      'Freshly prepared food cannot be returned. If something is wrong, tell us and we will put it right.',
    Vouchers:
      'Vouchers are valid for three years from the end of the year of purchase. Credit is not paid out.',
    'Age limit': 'We only hand alcohol to adults and ask for identification when in doubt.',
  }),
};

/**
 * The contact for data requests differs from the one in imprint and stands in both languages, so a
 * change has to be made twice.
 */
const privacy: Text = {
  de: markup({
    'Wer verantwortlich ist': 'Brivola GmbH, Hussenstraße 12, 78462 Konstanz.',
    'Was wir speichern':
      'Für eine Bestellung brauchen wir Namen, Telefonnummer und, wenn wir liefern, Deine Adresse. Mit einem Konto merken wir uns auch Deine Bestellungen und Favoriten.',
    'Wozu wir es brauchen':
      'Damit Dein Essen ankommt, Deine Rechnung stimmt und Du beim nächsten Mal weniger tippen musst.',
    'Wer es sonst noch sieht':
      'Das Restaurant, der Fahrer und der Zahlungsdienst, jeweils nur, was sie brauchen. Wir verkaufen nichts davon.',
    'Wie lange':
      'Rechnungen acht Jahre, so will es das Gesetz. Alles andere, bis Du Dein Konto löschst.',
    'Deine Rechte':
      'Auskunft, Berichtigung, Löschung und Widerspruch: Eine Mail an <a href="mailto:datenschutz@brivola.example">datenschutz@brivola.example</a> genügt.',
  }),
  en: markup({
    'Who is responsible': 'Brivola GmbH, Hussenstraße 12, 78462 Konstanz, Germany.',
    'What we store':
      'For an order we need your name, phone number and, for deliveries, your address. With an account we also remember your orders and favourites.',
    'What we need it for':
      'So that your food arrives, your bill is right and you have less to type next time.',
    'Who else sees it':
      'The restaurant, the driver and the payment service, each only what they need. We sell none of it.',
    'For how long':
      'Invoices for eight years, as the law requires. Everything else until you delete your account.',
    'Your rights':
      'Access, correction, deletion and objection: an e-mail to <a href="mailto:datenschutz@brivola.example">datenschutz@brivola.example</a> is enough.',
  }),
};

/**
 * Date and time are packed into decimal digits: year, month and day in the first, hour × 10000 in
 * the second, so 90000 is nine o'clock. The hour has no leading zero because a module may not
 * contain such a number literal. All records of type 10 spread this object, so a new value counts
 * for every one of them, even if only one text has changed.
 */
const version = { version_ymd: 20250301, version_hms: 90000 };

/**
 * The record of type 9 carries nothing but an id and the two texts, while those of type 10 also
 * have labels, flags and a version. Array order is not sort order: by sort_nr, id 5 (10) comes
 * first, then id 3 (20), then id 6 (30). The draft is marked by release: false and has its short
 * HTML written out instead of going through markup.
 */
export const legalTexts: ContentSeed[] = [
  { type: 9, records: [{ id: 0, text_html_de: imprint.de, text_html_en: imprint.en }] },
  {
    type: 10,
    records: [
      {
        id: 3,
        sort_nr: 20,
        release: true,
        deleted: false,
        label_de: 'AGB',
        label_en: 'Terms',
        text_html_de: termsOfUse.de,
        text_html_en: termsOfUse.en,
        ...version,
      },
      {
        id: 5,
        sort_nr: 10,
        release: true,
        deleted: false,
        label_de: 'Datenschutz',
        label_en: 'Privacy',
        text_html_de: privacy.de,
        text_html_en: privacy.en,
        ...version,
      },
      {
        id: 6,
        sort_nr: 30,
        release: false,
        deleted: false,
        label_de: 'Bonusprogramm (Entwurf)',
        label_en: 'Bonus scheme (draft)',
        text_html_de: '<p>Wird noch geprüft.</p>',
        text_html_en: '<p>Still being checked.</p>',
        ...version,
      },
    ],
  },
];
