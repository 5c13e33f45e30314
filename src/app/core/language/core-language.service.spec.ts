/*
 * Tests the path of a text from its source through CoreLanguageService and
 * InternationalisationService to the screen. The app's texts are there as soon as the service is
 * created, whereas a kiosk's arrive later and may overtake each other. The current locale is one
 * value for the whole app and outlives each TestBed, so it is set back to German after each test.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { ProductType } from '../enumerations';
import { CoreLanguageService } from './core-language.service';
import { InternationalisationService } from './internationalisation.service';
import { KioskLanguages } from './kiosk-languages';
import { LangKeyDirective } from './lang-key.directive';
import { LocaleSet } from './locale-set';

/**
 * Silences errors and warnings and gathers their first argument in one list, in the order they
 * were written.
 */
function collectConsole() {
  const lines: string[] = [];
  for (const level of ['error', 'warn'] as const) {
    vi.spyOn(console, level).mockImplementation((line) => void lines.push(line));
  }
  return lines;
}

afterEach(() => {
  vi.restoreAllMocks();
  TestBed.inject(CoreLanguageService).setCurrentLanguage('de');
});

describe('texts of the app', () => {
  it('start in German, with English ready', () => {
    const language = TestBed.inject(CoreLanguageService);
    // Nobody has chosen a locale yet; the first delivery of texts selects German.
    expect(language.getCurrentLanguage()).toBe('de');
    expect(language.value('phCounter_UnitNames.Days')).toBe('Tage');
    language.setCurrentLanguage('en');
    expect(InternationalisationService.locale).toBe('en');
    expect(language.value('phCounter_UnitNames.Days')).toBe('Days');
    expect(language.value('EOF')).toBe('EOF');
    // A blank text is still a text and is returned as it is, not replaced by its key.
    expect(language.value('phGender_None')).toBe(' ');
  });

  // No row may fall back to German or to something inherited: constructor exists on every object
  // but is not an entry of its own. A group is found but is no string, so a screen gets the key
  // instead.
  it.each([
    ['German only', 'phOrderResult_SuccessTicket_DownloadInfo'],
    ['a group', 'phSnackBarMessages'],
    ['no entry in a group', 'phCounter_UnitNames.Weeks'],
    ['beyond a text', 'phGlobal_Return.x'],
    ['a name every object has', 'constructor'],
  ])('show the key where there is no text: %s', (_, key) => {
    const language = TestBed.inject(CoreLanguageService);
    language.setCurrentLanguage('en');
    const lines = collectConsole();
    expect(language.value(key)).toBe(key);
    // Exactly one line per lookup: a missing entry is reported where it is searched for, a group
    // only by the caller that needs a string.
    expect(lines).toEqual([
      `Internationalisation: Locale 'en' does not provide a translation for the key '${key}'.`,
    ]);
  });

  it('can be asked for in a given locale', () => {
    // Creating this service is what fills the locales; without it even English would not be
    // configured.
    TestBed.inject(CoreLanguageService);
    const internationalisation = TestBed.inject(InternationalisationService);
    const lines = collectConsole();
    expect(internationalisation.getLocaleValue('en', 'phCounter_UnitNames')).toHaveProperty('Days');
    expect(internationalisation.getLocaleValue('fr', 'phGlobal_Return')).toBe('phGlobal_Return');
    expect(lines).toEqual([
      "Internationalisation: Locale 'fr' is not configured and cannot be used.",
    ]);
  });
});

describe('switching', () => {
  it('refuses a locale without texts and reports each switch', () => {
    TestBed.inject(CoreLanguageService);
    const internationalisation = TestBed.inject(InternationalisationService);
    const lines = collectConsole();
    let changes = 0;
    // The subscription sees only what comes after it, so the delivery of texts during creation is
    // not counted.
    internationalisation.localeChanged.subscribe(() => changes++);
    expect(internationalisation.setCurrentLocale('fr')).toBe(false);
    expect(internationalisation.setCurrentLocale('')).toBe(false);
    expect(lines).toEqual([
      "Internationalisation: Locale 'fr' is not configured and cannot be set.",
      "Internationalisation: '' is not a valid locale identifier.",
    ]);
    expect(changes).toBe(0);
    expect(internationalisation.setCurrentLocale('en')).toBe(true);
    expect(internationalisation.setCurrentLocale('en')).toBe(true);
    // Refused switches are silent, but choosing the locale that is already current counts as a
    // change, hence two.
    expect(changes).toBe(2);
  });

  it('rewrites a screen, also when the key changes', async () => {
    @Component({
      imports: [LangKeyDirective],
      template: `<p [langkey]="key()"></p>
        <i>{{ language.value('phGlobal_Total') }}</i>`,
    })
    class Screen {
      readonly language = TestBed.inject(CoreLanguageService);
      readonly key = signal('phQRCodeScanner_NoCamera_HTML');
    }
    const screen = TestBed.createComponent(Screen);
    const element: HTMLElement = screen.nativeElement;
    await screen.whenStable();
    // The text carries markup, and the directive must render it as elements, not as visible tags.
    expect(element.querySelector('p br')).not.toBeNull();
    screen.componentInstance.key.set('phGlobal_Return');
    await screen.whenStable();
    // Taken as a string before the switch, since the element itself will change.
    const german = element.textContent;
    screen.componentInstance.language.setCurrentLanguage('en');
    await screen.whenStable();
    expect(german).not.toBe(element.textContent);
    expect(element.querySelector('p')!.textContent).toBe(
      screen.componentInstance.language.value('phGlobal_Return'),
    );
  });
});

describe('a kiosk', () => {
  // Plays the kiosk store: changes announces new texts, and each call of getLanguages uses up the
  // next entry of answers.
  const changes = new Subject<void>();
  let answers: (() => Promise<LocaleSet>)[];

  beforeEach(() => {
    // Set before the service is created, because its constructor decides once between the built-in
    // texts and those of the kiosk.
    AppEnvironmentConfig.producttype = ProductType.sot;
    TestBed.configureTestingModule({
      providers: [
        {
          provide: KioskLanguages,
          useValue: { ObserveChanges: changes, getLanguages: () => answers.shift()!() },
        },
      ],
    });
  });
  afterEach(() => {
    AppEnvironmentConfig.producttype = ProductType.app;
  });

  it("shows its location's texts as they arrive, the newest ones last", async () => {
    collectConsole();
    let answerFirst!: (languages: LocaleSet) => void;
    // The first answer is held back, the second comes at once and the third fails.
    answers = [
      () => new Promise((resolve) => (answerFirst = resolve)),
      () => Promise.resolve({ de: { button_back: 'Zurück' } }),
      () => Promise.reject(new Error('no store')),
    ];
    const language = TestBed.inject(CoreLanguageService);
    // Nothing has been delivered yet, so keys stand in for texts. The built-in ones are not used
    // on a kiosk either.
    expect(language.value('button_back')).toBe('button_back');
    expect(language.value('phGlobal_Return')).toBe('phGlobal_Return');
    // The service subscribes and sends its first request in a microtask; a change announced before
    // that would be lost.
    await Promise.resolve();
    changes.next();
    // The change has already started request 2, so the answer to request 1 is out of date and is
    // dropped, although it may arrive in the same turn.
    answerFirst({ de: { button_back: 'alt' } });
    await new Promise((resolve) => setTimeout(resolve));
    expect(language.value('button_back')).toBe('Zurück');
    // The failed request delivers an empty set, which overrides no locale, so the earlier texts
    // stay.
    changes.next();
    await new Promise((resolve) => setTimeout(resolve));
    expect(language.value('button_back')).toBe('Zurück');
  });
});
