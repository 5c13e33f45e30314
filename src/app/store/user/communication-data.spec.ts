/*
 * Checks which language the app ends up with when a stored, a freshly chosen and a fixed language
 * compete. A map replaces the value storage, and a slow getLanguage leaves time for a choice while
 * the first answer is pending.
 */
import { TestBed } from '@angular/core/testing';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { currentLocale } from '../../core/language/current-locale';
import { ObjObsInjectHelper } from '../obj-obs-inject-helper';
import { CommunicationData } from './communication-data.service';

it.each([
  ['the stored one', undefined, '', 'en'],
  ['one chosen while the stored one is read', 'de', '', 'de'],
  ['the one that the company has fixed', 'de', 'en', 'en'],
])('the app starts in %s', async (_, chosen, fixed, expected) => {
  const stored = new Map<string, unknown>([['languageChoice', 'en']]);
  const valueStorage = {
    get: async (_hive: number, key: string) => stored.get(key),
    set: async (_hive: number, key: string, value: unknown) => void stored.set(key, value),
  };
  let answers = 0;
  const Api = {
    getLanguage: async () => {
      // The language is looked up before the wait, so the first answer is still 'en' when 'de' is
      // chosen meanwhile. Only the second request finds 'de'.
      const found = stored.get('languageChoice');
      await new Promise((resolve) => setTimeout(resolve));
      answers++;
      return fixed || found;
    },
    UpdateDevice: async () => undefined,
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment: { valueStorage } } },
      { provide: ObjObsInjectHelper, useValue: { quendoServer: { Api } } },
    ],
  });
  const choices = TestBed.inject(CommunicationData);
  if (chosen) {
    choices.setLanguageChoice(chosen);
  }
  // A choice made meanwhile makes the app ask a second time.
  await vi.waitFor(() => expect(answers).toBe(chosen ? 2 : 1));
  // The count rises before the service receives the answer, so one more timer turn lets it apply
  // the language.
  await new Promise((resolve) => setTimeout(resolve));
  expect(currentLocale()).toBe(expected);
});
