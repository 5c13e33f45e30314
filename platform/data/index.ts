import { locations } from './locations.ts';

/** The records of one content type, as the backend keeps and sends them. */
export interface ContentSeed {
  /** The kinds with a name are no content types, but are kept like them. */
  type: number | 'product_details' | 'fixed_basket' | 'payment';
  /**
   * Location ("4711"), location and product range ("4711_A"), customer or device, token and hash
   * of a basket ("token/hash"), token of a payment.
   */
  key?: string;
  records: Record<string, unknown>[];
}

/** The demo company as shipped; each area brings its own file. */
export function demoCompany(): ContentSeed[] {
  const today = new Date();
  return [
    ...locations(today),
    {
      type: 14,
      records: [
        {
          id: 0,
          language: '',
          register_term_text_de: 'Ich akzeptiere die {3}.',
          register_term_text_en: 'I accept the {3}.',
          register_welcome_text_de: 'Schön, dass Du da bist!',
          register_welcome_text_en: 'Good to have you here!',
        },
      ],
    },
  ];
}
