/*
 * Pins down how replies are merged into an existing record, in part or whole, and which address a
 * card number yields. Each case builds its own record through `customer`, so no state passes
 * between cases.
 */
import { UserInfo } from './user-info';

function customer(fields: Partial<UserInfo>): UserInfo {
  return Object.assign(new UserInfo(), fields);
}

describe('UserInfo', () => {
  it('takes cleared values only from a whole record', () => {
    const kept = { telephone2: '0171', discount: 10, is_testuser: true, city: 'Konstanz' };
    const sent = { telephone2: '', discount: 0, is_testuser: false, zip_code: '78462' };

    // In a partial reply "", 0 and false do not count as values: the discount stays 10, while the
    // filled postcode is taken.
    const afterPart = customer(kept);
    UserInfo.ReadFromModel(afterPart, sent);
    expect(afterPart).toMatchObject({ ...kept, zip_code: '78462', loaded: true });

    const afterWhole = customer(kept);
    // Null clears nothing, even in a whole record, so the city stays.
    UserInfo.ReadFromModel(afterWhole, { ...sent, city: null } as unknown as UserInfo, true);
    expect(afterWhole).toMatchObject({ ...sent, city: 'Konstanz' });
  });

  it('replaces the delivery addresses, also by none, unless the record lacks them', () => {
    const target = customer({});
    const address = { token: 'a1', city: 'Konstanz' } as never;
    UserInfo.ReadFromModel(target, { further_addresses: [address] });
    // A missing list leaves the addresses alone even here; only an explicit empty one removes
    // them.
    UserInfo.ReadFromModel(target, { city: 'Singen' }, true);
    expect(target.further_addresses).toEqual([address]);
    UserInfo.ReadFromModel(target, { further_addresses: [] });
    expect(target.further_addresses).toEqual([]);
  });

  // Nine digits give no address although a page is set; ten are appended to it.
  it.each([
    ['a short number', '123456789', 'https://cards.example/', ''],
    [
      'its own page',
      '1234567890',
      'https://cards.example/?c=',
      'https://cards.example/?c=1234567890',
    ],
    ['no page', '1234567890', '', expect.stringMatching(/Codes\.aspx\?TSNR=4711&TSGS=1234567890$/)],
  ])('links the code of a card with %s', (_, card_number, card_url, address) => {
    expect(customer({ card_number, card_url }).card_qr_code_url).toEqual(address);
  });
});
