/*
 * Checks how web shop settings behave once a plain record has become class instances: which
 * language a text is read in, what replaces a missing one, and how a damaged field list is
 * treated.
 */
import { switchLocale } from '../../core/language/current-locale';
import type { CoreLogService } from '../../core/log/core-log.service';
import { typed } from '../data-model-base';
import { readCustomerInputFields, WebshopSettings } from './webshop-settings';

describe('WebshopSettings', () => {
  it('shows its texts in the guest’s language, the German one where the other is missing', () => {
    const record = {
      id: 0,
      menu_courses: [{ id: 1, de_name: 'Vorspeise', en_name: ' ' }],
      in_house_order: {
        landing_page: {
          pay_subtext_de: 'Zusammen',
          pay_subtext_en: 'Together',
          order_label_de: 'Bestellen',
          order_label_en: '',
          last_image_update_at_ymd: 20261218,
          last_image_update_at_hms: 93000,
        },
        grouporder: { single_order_label_de: 'Für mich', single_order_label_en: '  ' },
      },
    };
    // The plain record has none of the getters read below; they exist only after its parts have
    // become instances.
    const settings = typed(record as unknown as WebshopSettings, WebshopSettings);
    // Switched after the record was built, which shows that texts are chosen when they are read.
    switchLocale('en');
    const { landing_page, grouporder } = settings.in_house_order!;
    expect(settings.menu_courses![0].name).toBe('Vorspeise');
    expect(landing_page!.pay_subtexe).toBe('Together');
    expect(landing_page!.order_label).toBe('Bestellen');
    expect(landing_page!.image_photo).toBe('22/0_photo_102/20261218/93000');
    expect(grouporder!.single_order_label).toBe('Für mich');
    // The record has no text for these two in either language, so the usual English words step in.
    expect([landing_page!.pay_label, grouporder!.group_order_label]).toEqual([
      'Pay',
      'Order with others',
    ]);
    expect(grouporder!.participants_per_group).toBeUndefined();
  });

  it('takes an unreadable field list for none', () => {
    const error = vi.fn();
    const log = { error } as unknown as CoreLogService;
    // A missing text is no error and is not logged, unlike the torn JSON below.
    expect(readCustomerInputFields('', log)).toBeNull();
    expect(error).not.toHaveBeenCalled();
    expect(readCustomerInputFields('[{"field":4', log)).toBeNull();
    expect(error).toHaveBeenCalledOnce();
    expect(readCustomerInputFields('[{"field":"4"}]', log)).toEqual([{ field: '4' }]);
  });
});
