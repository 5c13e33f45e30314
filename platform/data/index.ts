/** The records of one content type, as the backend keeps and sends them. */
export interface ContentSeed {
  /** Product details are no content type of their own, but are kept and asked for like one. */
  type: number | 'product_details';
  /** Location, or location and product range: "4711", "4711_A". */
  key?: string;
  records: Record<string, unknown>[];
}

/** The demo company as shipped; each area brings its own file. */
export function demoCompany(): ContentSeed[] {
  return [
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
