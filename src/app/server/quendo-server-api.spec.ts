import { lost, refusal, reply, ScriptedBackend } from '../../testing/scripted-backend';
import { PlainReply } from './service-response';

class Basket extends PlainReply {
  lines = { count: 0, names: [] as string[] };
  total?: number;

  get owner(): string {
    return 'guest';
  }

  override DeserializeType(): void {
    this.total ??= this.lines.count * 10;
  }
}

const phone = {
  isMobile: true,
  manufacturer: 'Fern',
  model: 'F2',
  serial: '12',
  uuid: 'u-1',
  platform: 'Android',
  version: '14',
};
const device = (device_token: string) => reply({ device_token }, 'DeviceSuccessModel');

describe('a reply', () => {
  it.each([
    [
      'fills the record',
      { data: { lines: { count: 2 }, tips: [1], owner: ['x'], ['__proto__']: [] } },
      true,
      { lines: { count: 2, names: [] }, total: 20, tips: [1], owner: 'guest' },
    ],
    ['without data gives an empty record', {}, true, { total: 0 }],
    ['that is a number counts as refused', { data: 7 }, false, undefined],
  ])('%s', async (_, body, ok, data) => {
    const quiet = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const backend = new ScriptedBackend();
    backend.answers['basket/Get'] = { ok: true, code: 200, body };
    const response = await backend.server.Api.RequestService(Basket, 'basket/Get');
    quiet.mockRestore();
    expect(response.OK).toBe(ok);
    expect(response.HttpResponse).toMatchObject(
      ok ? { code: 200 } : { code: 422, codeText: 'Unprocessable Entity', qd_error_code: 0 },
    );
    if (data) {
      expect(response.Data).toMatchObject(data);
    } else {
      expect(response.Data).toBeUndefined();
    }
  });
});

it('lets options add headers and query values, not replace its own headers', async () => {
  const backend = new ScriptedBackend();
  backend.network.isOnline = false;
  await backend.server.Api.RequestService(PlainReply, 'news/GetNewNews', undefined, {
    headers: { Accept: 'text/html', 'X-Table': '7' },
    params: { location: 1 },
  });
  expect(backend.requests).toHaveLength(1);
  expect(backend.requests[0]).toMatchObject({
    headers: { Accept: 'application/json', 'Content-Type': 'application/json', 'X-Table': '7' },
    params: { location: 1 },
  });
});

it.each([
  ['tells a guest who waits for the reply', false, 1],
  ['stays silent in the background', true, 0],
])('a sign-in that gets no answer %s', async (_, withoutNotice, notices) => {
  const backend = new ScriptedBackend();
  backend.answers['account/SignInNobody'] = lost;
  const { Api } = backend.server;
  const request = Api.RequestService(PlainReply, 'news/GetNewNews', {}, { withoutNotice });
  await expect(request).rejects.toHaveProperty('cause', lost);
  expect(backend.requests).toMatchObject([{ withoutNotice: true }]);
  expect(backend.noticeSilence).toHaveBeenCalledTimes(notices);
});

describe('the registration of a phone', () => {
  it('happens once for overlapping calls and is remembered', async () => {
    const backend = new ScriptedBackend(phone);
    backend.answers['account/GetDeviceToken'] = device('token');
    const { Api } = backend.server;
    expect(await Promise.all([Api.GetDeviceToken(), Api.GetDeviceToken()])).toEqual([
      'token',
      'token',
    ]);
    expect(backend.requests.map(({ body }) => JSON.stringify(body))).toEqual([
      '{"client_id":"Quendo","manufacturer":"Fern","model":"F2","serial":"12","uuid":"u-1",' +
        '"platform":"Android","version":"14","fcm_token":"push","language":"en"}',
    ]);
    expect(Object.fromEntries(backend.stored)).toEqual({
      quendoDeviceToken: 'token',
      quendoDeviceFCMToken: 'push',
      lastSendLanguage: 'en',
    });
  });

  it('is tried again after a reply that names no device', async () => {
    const backend = new ScriptedBackend(phone);
    backend.answers['account/GetDeviceToken'] = reply(
      { device_token: 'x' },
      'NobodySuccessLoginModel',
    );
    expect(await backend.server.Api.GetDeviceToken()).toBeUndefined();
    expect(backend.stored.size).toBe(0);
    backend.answers['account/GetDeviceToken'] = device('token');
    expect(await backend.server.Api.GetDeviceToken()).toBe('token');
  });

  it('that failed is made up for with the next request', async () => {
    const backend = new ScriptedBackend(phone);
    const { Api, Auth } = backend.server;
    backend.answers['account/GetDeviceToken'] = refusal(500);
    expect(await Auth.SignInAnonymousOrNobodyIfNeed()).toBe(false);
    backend.answers['account/GetDeviceToken'] = device('token');
    backend.answers['account/SignInAnonymous'] = reply(
      { access_token: 'a', expires_utc: '2099-01-01T00:00:00', refresh_token: 'r' },
      'AnonymousSuccessLoginModel',
    );
    await Api.RequestService(PlainReply, 'news/GetNewNews');
    await vi.waitFor(() => expect(Auth.IsActive).toBe(true));
  });

  it('may read the settings from the backend while the sign-in waits for it', async () => {
    const backend = new ScriptedBackend(phone);
    const { Api, Auth } = backend.server;
    backend.answers['account/GetDeviceToken'] = device('token');
    backend.settings.GetSettingsMainNavDataViewModel = async () => {
      await Api.RequestService(PlainReply, 'settings/GetNewSettings');
      return { id: 0, language: 'de' };
    };
    await Auth.SignInAnonymous();
    expect(backend.sent()).toEqual([
      'settings/GetNewSettings',
      'account/GetDeviceToken',
      'account/SignInAnonymous',
    ]);
  });
});

it('has no device token in a browser', async () => {
  const backend = new ScriptedBackend();
  expect(await backend.server.Api.GetDeviceToken()).toBe('');
  expect(backend.requests).toEqual([]);
});

it.each([
  ['the company has fixed one', 'en', 'de', 'de-AT', 'en'],
  ['the guest has chosen one', '', 'de', 'fr-FR', 'de'],
  ['the settings cannot be read', undefined, 'en', 'de-AT', 'en'],
  ['the system is German', '', undefined, 'de-AT', 'de'],
  ['the system is neither German nor English', '', undefined, 'fr-FR', 'en'],
])('language, when %s', async (_, company, choice, system, language) => {
  const backend = new ScriptedBackend();
  backend.settings.GetSettingsMainNavDataViewModel = async () => {
    if (company === undefined) {
      throw new Error('no settings');
    }
    return { id: 0, language: company };
  };
  backend.stored.set('languageChoice', choice);
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(system);
  expect(await backend.server.Api.getLanguage()).toBe(language);
  vi.restoreAllMocks();
});

it.each([
  ['confirmed', device('token'), 'push'],
  ['for another device', device('other'), undefined],
  ['refused', refusal(500), undefined],
])('an update of the device, %s', async (_, answer, remembered) => {
  const backend = new ScriptedBackend(phone);
  backend.stored.set('quendoDeviceToken', 'token');
  backend.answers['account/UpdateDevice'] = answer;
  const update = backend.server.Api.UpdateDevice();
  await (remembered ? update : expect(update).rejects.toThrow());
  expect(backend.stored.get('quendoDeviceFCMToken')).toBe(remembered);
});

it('updates the device only with a sign-in, also after a start without network', async () => {
  const backend = new ScriptedBackend(phone);
  backend.stored.set('quendoDeviceToken', 'token');
  const tokens = { access_token: 'a', refresh_token: 'r', expires_utc: '2099-01-01T00:00:00' };
  backend.answers['account/SignInAnonymous'] = reply(tokens, 'AnonymousSuccessLoginModel');
  backend.answers['account/UpdateDevice'] = device('token');
  await backend.server.Api.UpdateDevice();
  expect(backend.sent().slice(-2)).toEqual(['account/SignInAnonymous', 'account/UpdateDevice a']);
});

it.each([
  ['answered', reply({ success: true }), true],
  ['refused', refusal(400, 103), 103],
  ['incomplete', reply({}), 'The reply is incomplete.'],
])('a change of password, %s', async (_, answer, outcome) => {
  const backend = new ScriptedBackend();
  backend.answers['account/ChangePassword'] = answer;
  const change = backend.server.Api.ChangePassword('old', 'new');
  expect(await change.catch((error) => error.message ?? error)).toBe(outcome);
  expect(Object.keys(backend.requests.at(-1)!.body as object)).toEqual([
    'language',
    'client_id',
    'client_fingerprint',
    'old_password',
    'new_password',
  ]);
});
