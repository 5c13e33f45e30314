/*
 * Builds the content that belongs to the company as a whole: texts for registration, the
 * navigation, the notice before the reservation page, the service calls and a list of devices. Two
 * tables, for navigation and service calls, are turned into records by `company`, while the rest
 * is written out there. The service calls also feed a separate lookup of pictures, which matches
 * the records because both number the same table from 1.
 */
import type { ContentSeed } from './index.ts';
import { pictured } from './records.ts';

/** Content type, German and English name, in the order of the menu. */
const navigation: [type: number, de: string, en: string][] = [
  [11, 'Home', 'Home'],
  [5, 'Speisekarte', 'Menu'],
  [4, 'Standorte', 'Restaurants'],
  [0, 'Neues', 'News'],
  [2, 'Events', 'Events'],
  [1, 'Coupons', 'Coupons'],
  [6, 'Bonus', 'Bonus'],
  [9, 'Impressum', 'Imprint'],
];

interface ServiceCall {
  /**
   * Read by position: the first text becomes the label and the second the description, so swapping
   * them would swap the two in the record.
   */
  de: [label: string, description: string];
  en: [label: string, description: string];
  /** The message that the till shows. */
  message: string;
  /**
   * Stays out of the record that `company` builds and is exported through `serviceCallPictures`
   * instead.
   */
  picture: string;
}

/**
 * The position in this list sets both the id and the sort number: the third call gets id 3 and
 * sort number 30. A call inserted further up renumbers those after it, in the records and the
 * pictures alike.
 */
const serviceCalls: ServiceCall[] = [
  {
    de: ['Bitte vorbeikommen', 'Du hast eine Frage oder einen Wunsch.'],
    en: ['Please come over', 'You have a question or a wish.'],
    message: 'Gast bittet um Bedienung',
    picture: 'lime bell+hand',
  },
  {
    de: ['Abräumen', 'Ihr seid fertig und braucht Platz.'],
    en: ['Clear the table', 'You have finished and need some room.'],
    message: 'Bitte abräumen',
    picture: 'butter plate',
  },
  {
    de: ['Mehr Wasser', 'Eine Karaffe Leitungswasser, kostenlos.'],
    en: ['More water', 'A jug of tap water, free of charge.'],
    message: 'Karaffe Wasser',
    picture: 'sky waterDrop+iceCube',
  },
  {
    de: ['Kinderstuhl', 'Wir bringen einen an den Tisch.'],
    en: ['High chair', 'We will bring one to your table.'],
    message: 'Kinderstuhl',
    picture: 'rose balloon',
  },
];

/**
 * `home` must end in a slash, because the path of the reservation page is appended directly.
 * Navigation records have no id: a `ContentStore` keys type 15 by `content_type`, so a second row
 * with the same type would replace the first. `pictured` is spread last into the service calls,
 * and its members would win over any of the same name.
 */
export function company(home: string): ContentSeed[] {
  return [
    {
      type: 14,
      records: [
        {
          id: 0,
          language: '',
          register_term_text_de:
            'Ich bin mit den {3} von <customername> einverstanden und habe die Hinweise zum {5} gelesen.',
          register_term_text_en:
            'I accept the {3} of <customername> and have read the information on {5}.',
          register_welcome_text_de: 'Schön, dass Du bei <customername> bist! Wie heißt Du?',
          register_welcome_text_en: 'Welcome to <customername>! What is your name?',
        },
      ],
    },
    {
      type: 15,
      records: navigation.map(([type, de, en], index) => ({
        content_type: type,
        release: true,
        sort_nr: (index + 1) * 10,
        label_de: de,
        label_en: en,
      })),
    },
    {
      type: 1012,
      records: [
        {
          id: 0,
          url: `${home}web/reservieren`,
          use_legal_notice: true,
          legal_text_de:
            '<b>Hinweis:</b> Du öffnest eine Seite außerhalb der App. Dort gelten eigene Regeln zum Datenschutz.',
          legal_text_en:
            '<b>Please note:</b> you are opening a page outside the app, which has its own privacy policy.',
        },
      ],
    },
    {
      type: 23,
      records: serviceCalls.map(({ de, en, message }, index) => ({
        id: index + 1,
        label_de: de[0],
        label_en: en[0],
        description_de: de[1],
        description_en: en[1],
        pos_message: message,
        url: '',
        enabled: true,
        deleted: false,
        sort_number: (index + 1) * 10,
        ...pictured,
      })),
    },
    {
      type: 1010,
      records: [
        {
          id: 1,
          manufacturer: 'Nordlicht',
          model: 'Tab 2',
          platform: 'android',
          version_device: '5.1',
          blocked: true,
          deleted: false,
        },
        {
          id: 2,
          manufacturer: 'Nordlicht',
          model: 'Tab 3',
          platform: 'android',
          version_device: '6.0',
          blocked: false,
          deleted: false,
        },
      ],
    },
  ];
}

/**
 * Keyed by the same index plus one as the ids of the service calls, so 1 leads to the picture of
 * the first call.
 */
export const serviceCallPictures = Object.fromEntries(
  serviceCalls.map(({ picture }, index) => [index + 1, picture]),
);
