/*
 * Checks how HomeService filters, sorts and maps store records into slides and tiles. open()
 * replaces the store registry with one that serves the given records, and configures the user and
 * the supported modules before creating the service. The tests vary a single base slide and
 * compare labels, picture paths and order.
 */
import { TestBed } from '@angular/core/testing';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { NavigationService } from '../../shell/routing/navigation.service';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';
import { HomeService } from './home.service';

/**
 * Links to event 3 but uses its own label and picture by default. Its id and update stamps
 * reappear in the expected path 11/7_photo_102/20210323/150038.
 */
const slide = {
  id: 7,
  sort_nr: 1,
  release: true,
  public: true,
  use_label: true,
  use_content_label: false,
  use_content_image: false,
  label_de: 'Sommerkarte',
  label_en: 'Summer menu',
  content_type: ContentType.Event,
  content_id: 3,
  content_extra: '',
  last_image_update_at_ymd: 20210323,
  last_image_update_at_hms: 150038,
};
const event = {
  label_de: 'Grillabend',
  label_en: 'Barbecue',
  last_image_update_at_ymd: 20220101,
  last_image_update_at_hms: 80000,
};

const error = vi.fn();

/** Every home store holds the records; the only event is number 3. */
function open(records: object[], { IsTestUser = false, supported = true } = {}): HomeService {
  // The stores are obtained while the service is being created, so the spy must be in place before
  // TestBed.inject() below.
  vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockImplementation(
    (type) =>
      ({
        ContentType: type,
        // Runs the service's real filter over the records, so release, visibility and module
        // support are really tested.
        GetObjectsByFilter: async (filter: (record: object) => boolean) => records.filter(filter),
        GetObject: async (key: number) => {
          // Gives three outcomes for linked content: event 3 is found, another event is undefined,
          // and any other type fails to read.
          if (type !== ContentType.Event) {
            throw new Error('unreadable');
          }
          return key === 3 ? event : undefined;
        },
      }) as never,
  );
  TestBed.configureTestingModule({
    providers: [
      HomeService,
      { provide: CoreLogService, useValue: { error } },
      { provide: ObjObsInjectHelper, useValue: {} },
      { provide: UserHelperService, useValue: { IsTestUser } },
      { provide: NavigationService, useValue: { isContenttypeSupported: () => supported } },
    ],
  });
  return TestBed.inject(HomeService);
}

// The mock is shared by the whole file, so earlier calls would spoil the count in the last test.
beforeEach(() => error.mockReset());
// Gives the registry its real static method back after each test.
afterEach(() => vi.restoreAllMocks());

// When content is used, the path is built from its type, id and stamps, as in
// 2/3_photo_102/20220101/80000. The last three rows cover content that is missing, unreadable or
// not linked at all; each falls back to the slide's own label and picture.
it.each([
  ['its own', {}, 'Sommerkarte', '11/7_photo_102/20210323/150038'],
  ['no label', { use_label: false }, '', '11/7_photo_102/20210323/150038'],
  [
    'those of its content',
    { use_content_label: true, use_content_image: true },
    'Grillabend',
    '2/3_photo_102/20220101/80000',
  ],
  [
    'its own when the content is gone',
    { use_content_label: true, use_content_image: true, content_id: 4 },
    'Sommerkarte',
    '11/7_photo_102/20210323/150038',
  ],
  [
    'its own when the content cannot be read',
    { use_content_label: true, content_type: ContentType.News },
    'Sommerkarte',
    '11/7_photo_102/20210323/150038',
  ],
  [
    'its own without content',
    { use_content_image: true, content_type: -1 },
    'Sommerkarte',
    '11/7_photo_102/20210323/150038',
  ],
])('a slide has label and picture: %s', async (_, fields, label_de, imagePhoto) => {
  const [item] = await open([{ ...slide, ...fields }]).GetHomeSliderViewModel();
  expect(item).toMatchObject({ label_de, imagePhoto });
});

it('a tile never has the picture of its content', async () => {
  const [tile] = await open([{ ...slide, use_content_image: true }]).GetHomeTileViewModel();
  expect(tile.imagePhoto).toBe('13/7_photo_102/20210323/150038');
});

// The records come in descending order to prove the sorting. Number 3 is released but not public,
// so only the test user gets it; number 1 is unreleased and stays hidden from both.
it.each([
  ['a guest', {}, [2, 4]],
  ['a test user', { IsTestUser: true }, [2, 3, 4]],
  ['a product without these modules', { supported: false }, []],
])('shows %s what is meant for them, in order', async (_, conditions, expected) => {
  const records = [
    { ...slide, sort_nr: 4 },
    { ...slide, sort_nr: 3, public: false },
    { ...slide, sort_nr: 2 },
    { ...slide, sort_nr: 1, release: false },
  ];
  const tiles = await open(records, conditions).GetHomePriorityTileViewModel();
  expect(tiles.map(({ sort_nr }) => sort_nr)).toEqual(expected);
});

it('leaves out the one record that cannot be mapped', async () => {
  // The getter throws only when the mapping reads the field; the filter does not touch it. The
  // intact record must still come through, with one logged error.
  const broken = Object.defineProperty({ ...slide }, 'content_extra', {
    get: () => {
      throw new Error('damaged');
    },
  });
  expect(await open([broken, slide]).GetHomeSliderViewModel()).toHaveLength(1);
  expect(error).toHaveBeenCalledOnce();
});
