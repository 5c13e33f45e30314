/*
 * Runs `WebVoucherService` and `CustomerPoints` against a scripted backend, with the customer
 * record, network state and device storage under the test's control. `customerWith` wires up the
 * injector and hands back the pieces that a test changes. A test sets `backend.answers` for a path
 * before the call that needs it, then checks the result, the requests sent or what is left in
 * `backend.stored`.
 */
import { TestBed } from '@angular/core/testing';
import { refusal, reply, ScriptedBackend } from '../../../testing/scripted-backend';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';
import { CustomerPoints } from './customer-points';
import { WebVoucherService } from './web-voucher.service';

const number = '123456789012345678';

function customerWith(card_number: string) {
  const backend = new ScriptedBackend();
  const { server: quendoServer } = backend;
  const record = { card_number };
  // Each call resolves to the same object, so a test can change `record.card_number` between two
  // lookups of the card.
  vi.spyOn(quendoServer.User, 'GetUserInfo').mockImplementation(async () => record as never);
  backend.answers['webvoucher/GetWebVoucherBalance'] = reply({
    balance: 12.5,
    balance_bonus: null,
    discount_bonus: 10,
  });
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreLogService, useValue: backend.log },
      { provide: CoreCOMService, useValue: quendoServer.coreCOMService },
      { provide: UserHelperService, useValue: { IsRegistered: true } },
      {
        provide: ObjObsInjectHelper,
        useValue: { quendoServer, coreCOMService: quendoServer.coreCOMService },
      },
    ],
  });
  return { backend, record, vouchers: TestBed.inject(WebVoucherService) };
}

it('shows the last balance while offline', async () => {
  // The spaces around the number check that the length is measured after trimming.
  const { backend, vouchers } = customerWith(` ${number} `);
  const online = await vouchers.GetWebVoucherBalanceViewModel();
  // The null `balance_bonus` of the scripted reply has to arrive as 0.
  expect(online).toMatchObject({ balance: 12.5, balanceBonus: 0, showDiscountBonus: true });
  // An empty reply leaves the balance at NaN, which must reject and not be stored as zero; the
  // offline read further down would otherwise return that.
  backend.answers['webvoucher/GetWebVoucherBalance'] = reply({});
  await expect(vouchers.GetWebVoucherBalanceViewModel()).rejects.toThrow();
  backend.answers['webvoucher/GetWebVoucherBalance'] = { ...reply({}), body: null };
  await expect(vouchers.GetWebVoucherBalanceViewModel()).rejects.toThrow();
  backend.network.isOnline = false;
  expect(await vouchers.GetWebVoucherBalanceViewModel()).toEqual(online);
  // The reply is rebuilt from the stored view model, so the discount has to survive the change of
  // field names both ways.
  expect(await vouchers.GetWebVoucherBalance()).toMatchObject({ discount_bonus: 10 });
});

it('asks nothing for a card that is no voucher', async () => {
  // Ten characters instead of eighteen: both calls must answer without a request.
  const { backend, vouchers } = customerWith('1234567890');
  expect(await vouchers.GetWebVoucherBalance()).toMatchObject({ balance: 0 });
  expect(await vouchers.GetNewBounspoints('A1')).toBeNull();
  expect(backend.sent()).toEqual([]);
});

it("keeps no balance that arrives after the card's holder has gone", async () => {
  const { backend, record, vouchers } = customerWith(number);
  // The function runs while the request is under way, so the card is there at the first lookup and
  // gone at the second.
  backend.answers['webvoucher/GetWebVoucherBalance'] = () => {
    record.card_number = '';
    return reply({ balance: 12.5 });
  };
  await expect(vouchers.GetWebVoucherBalanceViewModel()).rejects.toThrow();
  expect(backend.stored.has('webVoucherBalance')).toBe(false);
});

it.each([
  [true, false],
  [false, true],
])('removal succeeds: %s, balance and points stay: %s', async (success, stay) => {
  const { backend, vouchers } = customerWith(number);
  const keys = ['webVoucherBalance', 'BonuspointsDataModel'];
  // Signing in comes before the storage is filled, so that the entries set next are the ones the
  // removal meets.
  await backend.server.Auth.SingInFromStorage();
  keys.forEach((key) => backend.stored.set(key, {}));
  backend.answers['webvoucher/RemoveWebVoucher'] = reply({ success });
  expect(await vouchers.RemoveWebVoucher(number)).toBe(success);
  expect(keys.map((key) => backend.stored.has(key))).toEqual([stay, stay]);
});

it.each([
  ['15', 15],
  ['later', undefined],
])('blocked entry with the message "%s"', async (message, minutes) => {
  const { backend, vouchers } = customerWith('');
  // Code 105 marks a blocked entry. "15" is read as 15 minutes; "later" is no number, so the error
  // carries no `minutes`.
  backend.answers['webvoucher/SetWebVoucher'] = { ...refusal(403, 105), body: { message } };
  const error = await vouchers.SetWebVoucher(number).catch((error) => error);
  expect(error).toBeInstanceOf(Error);
  expect(error.minutes).toBe(minutes);
});

it.each([
  ['no change', '', 21],
  ['a malformed reply', 5, undefined],
])('a tick with %s loses no kept points', async (_, bonuspoints, shown) => {
  const { backend } = customerWith(number);
  // The points field "21~7" makes the action show 21 when the kept string is read.
  const kept = { version: 1, bonuspoints: '1§A18|Mittagstisch§7§21~7§0§§§§§' };
  await backend.server.Auth.SingInFromStorage();
  backend.stored.set('BonuspointsDataModel', kept);
  // An empty text falls back to the kept points. The number 5 is refused while the reply is read,
  // so `poll` gives undefined and the storage stays untouched.
  backend.answers['bonussystem/GetNewBounspoints'] = reply({ version: 1, bonuspoints });
  expect((await TestBed.inject(CustomerPoints).poll())?.actions[0].points).toBe(shown);
  expect(backend.stored.get('BonuspointsDataModel')).toEqual(kept);
});

it('opens no error dialog over the code when a tick gets no answer', async () => {
  const { backend } = customerWith(number);
  const request = vi.spyOn(backend.server.httpService, 'Request');
  // `poll` catches the failure itself, so this await does not reject even though no answer is
  // scripted.
  await TestBed.inject(CustomerPoints).poll();
  expect(request.mock.lastCall![0]).toMatchObject({
    uri: 'api/bonussystem/GetNewBounspoints',
    withoutNotice: true,
  });
});
