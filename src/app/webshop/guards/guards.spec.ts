import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NEVER, of, Subject } from 'rxjs';
import { WebShopMode } from '../../core/enumerations';
import { ViewTypeService } from '../../core/views/view-type.service';
import { TermService } from '../../dialogs/terms/term.service';
import { SettingRegistrationViewModel } from '../../store/models/settings';
import { SettingsService } from '../../store/settings.service';
import { WebshopService } from '../order/webshop.service';
import { BasketModificationGuard } from './basket-modification.guard';
import { RegisterPrivacyDataResolver } from '../../shell/guards/resolvers';
import { WebshopServiceGuard } from './webshop.guards';

const openVacationWarningDialog = vi.fn();

function shop(state: {
  mode?: WebShopMode;
  location?: number;
  locked?: boolean;
  settings?: object | null;
}) {
  // Defaults replace only undefined. Settings left out become an empty object, while an explicit
  // null stays null and makes the read below fail.
  const { mode = null, location = null, locked = false, settings = {} } = state;
  const webshop = {
    getServiceMode: () => mode,
    getServiceLocation: () => location,
    allowBasketModification: !locked,
    getFullyLoadedObservable: of(undefined),
    getWebshopSettingsDataModel: () =>
      settings ? Promise.resolve(settings) : Promise.reject(new Error('unreadable')),
    openVacationWarningDialog,
  };
  // The router stub returns the address itself, so a redirect can be compared as a string. The
  // lock is given twice, since one guard reads it from the shop and the other from the view.
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: { parseUrl: (url: string) => url } },
      { provide: WebshopService, useValue: webshop },
      { provide: ViewTypeService, useValue: { navigationEnabled: !locked } },
    ],
  });
}

const open = { vacation_notification: false };

beforeEach(() => vi.clearAllMocks());

describe('the way into the shop', () => {
  // Each row holds a name, the state, the expected answer and the number of vacation warnings. The
  // vacation row has no mode and still expects false, which pins the order: the vacation is
  // checked before the choice of service. Unreadable settings also close the shop, but without the
  // warning.
  it.each([
    ['chosen', { mode: WebShopMode.TakeAway, location: 1, settings: open }, true, 0],
    ['browsing counts as a mode', { mode: 0, location: 1, settings: open }, true, 0],
    ['nothing chosen', { settings: open }, '/menuservice', 0],
    ['on vacation', { settings: { vacation_notification: true } }, false, 1],
    ['no word about a vacation', { mode: 1, location: 1 }, false, 1],
    ['unreadable settings', { mode: 1, location: 1, settings: null }, false, 0],
    ['locked by a fixed basket', { locked: true, settings: open }, '/fixedBasketError/0', 0],
  ])('%s', async (_, state, answer, warnings) => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    shop(state);
    expect(await TestBed.inject(WebshopServiceGuard).canActivate()).toBe(answer);
    expect(openVacationWarningDialog).toHaveBeenCalledTimes(warnings);
  });

  // Paths are the route's configured pattern, so the error screen is matched with its parameter
  // name and not with a number.
  it.each([
    ['menugroup', '/webshop'],
    ['userprofile', true],
    ['fixedBasketError/:errorCode', true],
  ])('while a fixed basket is open: %s', async (path, answer) => {
    shop({ locked: true });
    const guard = TestBed.inject(BasketModificationGuard);
    expect(await guard.canActivateChild({ routeConfig: { path } } as never)).toBe(answer);
  });
});

describe('RegisterPrivacyDataResolver', () => {
  // The labels hold characters that could do harm in a link: angle brackets are markup in HTML,
  // and $& in a replacement string for String.replace stands for the matched text. Both must come
  // out as plain text.
  const terms = [
    { id: 3, label_de: 'AGB <neu>', label_en: "Terms $& 'now'" },
    { id: 5, label_de: 'Datenschutz', label_en: 'Privacy' },
  ];
  const termChanges = new Subject<number[]>();

  const resolve = (text: string) => {
    const settings = Object.assign(new SettingRegistrationViewModel(), {
      register_term_text_de: text,
      register_term_text_en: text,
    });
    TestBed.configureTestingModule({
      providers: [
        {
          provide: SettingsService,
          useValue: {
            ObserveChanges: NEVER,
            // A new one each time, as the links are written into it.
            GetSettingRegistrationViewModel: async () =>
              Object.assign(new SettingRegistrationViewModel(), settings),
          },
        },
        {
          provide: TermService,
          useValue: {
            TermObserveChanges: termChanges,
            // Ids without a term are left out of the answer, which is how a missing term is
            // played.
            GetTermConfirmationViewModelByIds: async (ids: number[]) =>
              terms.filter(({ id }) => ids.includes(id)),
          },
        },
      ],
    });
    return TestBed.inject(RegisterPrivacyDataResolver).resolve();
  };

  it('turns each placeholder into a link whose label stays text', async () => {
    const data = await resolve('Ja zu {3} und {5}.');
    expect(data?.settingsViewModel.register_term_text_de).toBe(
      'Ja zu <a id="privacyLink-3" class="privacyLink">AGB &lt;neu&gt;</a>' +
        ' und <a id="privacyLink-5" class="privacyLink">Datenschutz</a>.',
    );
    expect(data?.settingsViewModel.register_term_text_en).toContain('Terms $&amp; &#39;now&#39;');
    expect(data?.termConfirmationViewModels).toHaveLength(2);
  });

  it('lets screens open while a term is missing, and gives each the text later', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    // This call configures the TestBed. The later ones go to the resolver directly, as the TestBed
    // cannot be configured again once it has created an instance.
    await resolve('Ja zu {9}.');
    const resolver = TestBed.inject(RegisterPrivacyDataResolver);
    const { arrived } = resolver;
    // Two rounds with different labels show that a later resolve starts from null again and does
    // not keep the first round's text.
    for (const label_de of ['Widerruf', 'Widerrufsrecht']) {
      expect(await resolver.resolve()).toBeNull();
      termChanges.next([3]);
      // Lets pending promises settle first; otherwise the null check could pass merely because the
      // reaction to term 3 had not run yet.
      await new Promise((resolve) => setTimeout(resolve));
      expect(arrived()).toBeNull();
      terms.push({ id: 9, label_de, label_en: 'Withdrawal' });
      termChanges.next([9]);
      await vi.waitFor(() =>
        expect(arrived()?.settingsViewModel.register_term_text).toContain(`>${label_de}</a>.`),
      );
      // Takes term 9 away again, so that the next round starts without it.
      terms.pop();
    }
  });
});
