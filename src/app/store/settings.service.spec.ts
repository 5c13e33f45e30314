/*
 * Checks how the settings record becomes view models, without a real store. The registry lookup is
 * replaced by a stub whose GetObject resolves to whatever record the test hands to setUp.
 */
import { TestBed } from '@angular/core/testing';
import { SettingsDataModel } from './models/settings';
import { ObjObsInjectHelper } from './obj-obs-inject-helper';
import { ObjectObserverRegistry } from './object-observer-registry';
import { SettingsService } from './settings.service';

function setUp(record?: Partial<SettingsDataModel>): SettingsService {
  const store = { GetObject: async () => record };
  // Must run before the inject below, because the service obtains its store while its fields are
  // initialised.
  vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockReturnValue(
    store as never,
  );
  TestBed.configureTestingModule({ providers: [{ provide: ObjObsInjectHelper, useValue: {} }] });
  return TestBed.inject(SettingsService);
}

describe('SettingsService', () => {
  afterEach(() => vi.restoreAllMocks());

  it("puts the company's name into the first gap, also without an English text", async () => {
    const service = setUp({
      id: 0,
      register_welcome_text_de: 'Hallo bei <customername>, <customername>!',
      register_welcome_text_en: null as never,
    });
    const { register_welcome_text } = await service.GetSettingRegistrationDataViewModel();
    expect(register_welcome_text).toBe('Hallo bei Brivola, <customername>!');
  });

  it('fails without the settings record', async () => {
    // Without an argument the stub resolves to undefined, so the getter rejects instead of
    // returning an empty language.
    await expect(setUp().GetSettingsMainNavDataViewModel()).rejects.toThrow('no settings');
  });
});
