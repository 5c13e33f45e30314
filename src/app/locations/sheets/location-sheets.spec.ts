import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { ServiceMode } from '../../core/enumerations';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { LocationDataModel } from '../../store/models/location';
import { AvailableServiceTimeComponent } from './available-service-time.component';
import { FilterLocationDialogComponent } from './filter-location-dialog.component';
import { LocationViewModel, weekOf } from '../data/location-view-models';
import { LocationService } from '../data/location.service';
import { SelectLocationDialogComponent } from './select-location-dialog.component';
import { provideSnackBar } from '../../../testing/messages';

/**
 * Times are numbers of hours, minutes and seconds, so 110000 is 11:00 and 20000 is 02:00. An end
 * below its start runs into the next day. A call without times describes a closed day.
 */
const hours = (type: number, weekday: number, ...times: [start: number, end: number][]) => ({
  type,
  weekday,
  open: times.length > 0,
  times: times.map(([start_hms, end_hms]) => ({ start_hms, end_hms })),
});

/**
 * The liking is set on the view model afterwards, as it is not part of the record.
 */
function location(tes_cus_nr: number, label_de: string, sort_nr: number, like = false) {
  const record = Object.assign(new LocationDataModel(), { tes_cus_nr, label_de, sort_nr });
  return Object.assign(new LocationViewModel(record, new Date()), { like });
}

/**
 * Listed by number and name, while the sort numbers demand another order, so a sheet that did not
 * sort would fail. Being a function, it gives each sheet fresh objects.
 */
const locations = () => [
  location(1, 'Altstadt', 4),
  location(2, 'Hafen', 3, true),
  location(3, 'Insel', 2),
  location(4, 'Mitte', 1, true),
  location(5, 'Seeblick', 1),
];

/**
 * The last parameter replaces the loading of the locations, which lets a test make it fail.
 */
async function open<T>(
  sheet: Type<T>,
  data: unknown,
  GetLocationViewModel = async () => locations(),
) {
  const dismiss = vi.fn();
  const ShowMessage = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: MatBottomSheetRef, useValue: { dismiss } },
      { provide: MAT_BOTTOM_SHEET_DATA, useValue: data },
      { provide: LocationService, useValue: { GetLocationViewModel } },
      provideSnackBar(ShowMessage),
      {
        provide: IconCacheService,
        useValue: {
          getSVG: async () => document.createElementNS('http://www.w3.org/2000/svg', 'svg'),
        },
      },
    ],
  });
  // Makes any media query match, so the outcome does not depend on the test environment; afterEach
  // removes it again.
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  const fixture = TestBed.createComponent(sheet);
  // The locations arrive through a promise, so the rows are there to be read only after this wait.
  await fixture.whenStable();
  const element: HTMLElement = fixture.nativeElement;
  // Reads the page anew at each call, so a test can compare the order before and after a tap.
  // Liked rows count too, as they have the same strong element.
  const names = () => [...element.querySelectorAll('strong')].map((name) => name.textContent);
  const tap = async (name: string) => {
    const buttons = [...element.querySelectorAll('button')];
    // Finds a button by part of its text. A name without a button, such as a liked location in the
    // filter sheet, makes the test fail here.
    buttons.find(({ textContent }) => textContent.includes(name))!.click();
    await fixture.whenStable();
  };
  return { element, names, tap, dismiss, ShowMessage };
}

afterEach(() => vi.unstubAllGlobals());

// Liked ones come first, then the sort number counts within both groups: Mitte 1 and Hafen 3, then
// Seeblick 1, Insel 2 and Altstadt 4.
it.each([
  ['every visible location', null, ['Mitte', 'Hafen', 'Seeblick', 'Insel', 'Altstadt']],
  ['only the given ones', [1, 2], ['Hafen', 'Altstadt']],
  ['none', [], []],
])('offers %s, the liked ones first', async (_, ids, expected) => {
  const { names, tap, dismiss } = await open(SelectLocationDialogComponent, ids);
  expect(names()).toEqual(expected);
  // An empty sheet has no row to tap, so the answer is checked only where Altstadt is offered; its
  // number is 1.
  if (expected.length) {
    await tap('Altstadt');
    expect(dismiss).toHaveBeenCalledWith(1);
  }
});

it('tells when the locations cannot be read', async () => {
  const { ShowMessage } = await open(SelectLocationDialogComponent, null, () => Promise.reject());
  expect(ShowMessage).toHaveBeenCalledWith('failed', expect.anything());
});

// Insel starts selected and leads the others. Altstadt joins it but stays behind, since selected
// ones keep their sort order; once Insel is released it falls back behind Seeblick. Saving gives 2
// for the liked Hafen, which was in the filter, and 1 for Altstadt, but not 4 for the liked Mitte,
// which was not.
it('moves chosen locations up and leaves the liked ones as they were', async () => {
  const { names, tap, dismiss } = await open(FilterLocationDialogComponent, [2, 3]);
  expect(names()).toEqual(['Mitte', 'Hafen', 'Insel', 'Seeblick', 'Altstadt']);
  await tap('Altstadt');
  expect(names()).toEqual(['Mitte', 'Hafen', 'Insel', 'Altstadt', 'Seeblick']);
  await tap('Insel');
  expect(names()).toEqual(['Mitte', 'Hafen', 'Altstadt', 'Seeblick', 'Insel']);
  await tap('Filtern');
  expect(dismiss).toHaveBeenCalledWith([2, 1]);
});

describe('hours of a closed service', () => {
  const record = Object.assign(new LocationDataModel(), {
    open_days: [hours(1, 1, [110000, 140000], [180000, 20000]), hours(1, 3, [110000, 140000])],
  });
  // The business day is a Monday, so Monday is entry 0 of the week. Only Monday and Wednesday have
  // hours, yet the sheet is expected to show seven days.
  const locationOpenDays = weekOf(record, 20250609, 1);

  it('are the whole week on a closed day, with the business day marked', async () => {
    const { element, tap, dismiss } = await open(AvailableServiceTimeComponent, {
      isLocationOpen: false,
      locationOpenDays,
      serviceMode: ServiceMode.TakeAway,
    });
    expect(element.textContent).toContain('zur Abholung');
    expect(element.querySelectorAll('dt')).toHaveLength(7);
    // The text of the marked row has no space after the colon, because day and times stand in
    // separate elements. The second span ends on Tuesday, which its text names.
    expect(element.querySelector('.today')!.textContent).toBe(
      'Montag:11:00 - 14:00, 18:00 - Di 02:00',
    );
    await tap('Weiter');
    expect(dismiss).toHaveBeenCalledWith(true);
  });

  it("are one line before today's opening", async () => {
    const { element } = await open(AvailableServiceTimeComponent, {
      isLocationOpen: true,
      locationOpenDays,
      serviceMode: ServiceMode.Retail,
    });
    // No dt element means that the list of days was not built, just the line for entry 0. Heading
    // and hours run together in the expected text for the same reason as above.
    expect(element.querySelectorAll('dt')).toHaveLength(0);
    expect(element.querySelector('section')!.textContent!.trim()).toBe(
      'Öffnungszeiten11:00 - 14:00, 18:00 - Di 02:00',
    );
  });
});
