import { TestBed } from '@angular/core/testing';
import { CoreLogService } from '../../core/log/core-log.service';
import { MenuSettingsDataModel } from '../../store/models/menu-settings';
import {
  ProductDataModel,
  ProductDetailsDataModel,
  ProductUsingType,
} from '../../store/models/product';
import { LikeService } from '../../store/user/like.service';
import { RatingService } from '../../store/user/rating.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { MenuService } from '../list/menu.service';
import { MenudetailService } from './menudetail.service';
import { ProductDetailHeaderGroup } from './product-detail-view-model';
import { ProductDetailsHelperService } from '../catalogue/product-details-helper.service';
import { ProductService } from '../catalogue/product.service';

const { Overview, CO2, Additives, Allergens, eCommerce, Nutritions } = ProductDetailHeaderGroup;

const everything = {
  use_app_description: true,
  use_co2: true,
  use_additives: true,
  use_allergens: true,
  use_nutrition_values: true,
};
/**
 * The German description is encoded twice, and the Overview test expects plain 'Käse'. Key *Ag
 * stands in both allergen texts but *Ac in the German one alone, which tests merging as well as
 * duplicates. A co2 of 0 has to survive as a value.
 */
const fullDetails = {
  details_de: 'K&amp;#228;se',
  details_en: '',
  co2: 0,
  additives_en: '*Z1',
  additives_de: '',
  allergens_en: '*Ag',
  allergens_de: 'Milch *Ag, Ei *Ac',
  item_content: 'Wasser',
};
/**
 * Never settles, so a reading that returns it can end only through the service's time limit.
 */
const never = new Promise<never>(() => undefined);
const missing = async () => {
  throw new Error('no connection');
};

/**
 * Has no voucherServiceType, so isVoucherCharge is false here and the product's own texts are
 * used.
 */
const webshop = {
  sortiment: 'B',
  getServiceMode: () => 1,
  isProductAvailable: (posId: number) => posId !== 2,
  // Extra 3 has no price although isProductAvailable accepts it. The false expected for it below
  // therefore has to be set before the stock is asked.
  pricesOf: () => ({
    discountPrice: 4,
    discountPriceWithExtras: 5,
    deposit: 0,
    extras: { 1: { discountPrice: 1 }, 2: { discountPrice: 1 }, 3: {} },
  }),
};
const products = {
  MenuSettingsChangedChanges: undefined,
  GetProduct: async () => Object.assign(new ProductDataModel(), { id: 9, product_id: 9 }),
  // Undefined settings make the service fall back on a new MenuSettingsDataModel.
  GetMenuSettings: async (): Promise<MenuSettingsDataModel | undefined> => undefined,
  // Months count from 0, so 11 is December and the expected text is 18.12.2026.
  GetProductLastSyncAt: async () => new Date(2026, 11, 18),
};
const details = { GetProductDetails: async (): Promise<object> => ({}) };

let service: MenudetailService;
beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      MenudetailService,
      { provide: CoreLogService, useValue: { error: () => undefined } },
      { provide: LikeService, useValue: { HasLike: () => never } },
      { provide: RatingService, useValue: { GetRatingStars: missing } },
      { provide: MenuService, useValue: { GetItemTags: async () => null } },
      { provide: ProductService, useValue: products },
      { provide: ProductDetailsHelperService, useValue: details },
      { provide: WebshopService, useValue: webshop },
    ],
  });
  service = TestBed.inject(MenudetailService);
});

/**
 * Lays the given settings and changes over model instances, so a case names just what differs from
 * fullDetails.
 */
function groupsOf(settings: object, changes: object = {}, usingtype = ProductUsingType.Standart) {
  return service.setProductHeaderGroups(
    Object.assign(new MenuSettingsDataModel(), settings),
    Object.assign(new ProductDataModel(), { usingtype }),
    Object.assign(new ProductDetailsDataModel(), fullDetails, changes),
  );
}

// In the last case CO2 and Nutritions stay because they depend on their settings alone, whereas
// the other groups also need content: 'none' holds no marked key, and without item_content no
// trade fact is left.
it.each<[string, Parameters<typeof groupsOf>, ProductDetailHeaderGroup[]]>([
  ['everything', [everything], [Overview, CO2, Additives, Allergens, eCommerce, Nutritions]],
  ['trade facts also when nothing is said of them', [{}], [Overview, eCommerce]],
  ['nothing more of a voucher', [everything, {}, ProductUsingType.Webvoucher], [Overview]],
  [
    'no empty labelling',
    [everything, { additives_en: 'none', allergens_en: '', allergens_de: '', item_content: '' }],
    [Overview, CO2, Nutritions],
  ],
])('tells %s', (_, situation, expected) => {
  expect(groupsOf(...situation).map(({ id }) => id)).toEqual(expected);
});

// The pattern allows exactly two paragraphs, so *Ag, found in both languages, must not be listed
// twice.
it('names every allergen, whichever language it stands in', () => {
  const contents = new Map(groupsOf(everything).map(({ id, content }) => [id, content]));
  expect(contents.get(Overview)).toBe('Käse');
  expect(contents.get(CO2)).toBe('0');
  expect(contents.get(Allergens)).toMatch(/^<p>[^<]*Milch[^<]*<\/p><p>[^<]*Ei[^<]*<\/p>$/);
});

it('shows a product without what cannot be had in time, and marks extras that are gone', async () => {
  vi.useFakeTimers();
  const extra = (id: number, sort_nr: number) => ({
    id,
    product_id: id,
    sort_nr,
    SubIndex: 0,
    getQ: (q: number) => q === 1,
  });
  // Sort numbers 2, 1 and 1 for extras 1, 2 and 3 lead to the order 2, 3, 1; the tie keeps the
  // offered sequence.
  const offered = [extra(1, 2), extra(2, 1), extra(3, 1)];
  vi.spyOn(details, 'GetProductDetails').mockResolvedValue({ ...fullDetails, extras: offered });
  // Loading starts before the clock is moved and is awaited afterwards. Awaiting it first would
  // hang, as HasLike never answers and fake time stands still.
  const loading = service.GetProductDetailById(4711, 9);
  await vi.advanceTimersByTimeAsync(2000);
  const product = (await loading)!;
  expect(product).toMatchObject({ price: 5, lastSynceData: '18.12.2026', itemTags: [] });
  const [{ productExtraItem }] = product.productExtraItems;
  expect(productExtraItem.map(({ id, isAvailable }) => [id, isAvailable])).toEqual([
    [2, false],
    [3, false],
    [1, true],
  ]);
  vi.useRealTimers();
});

// Details are read without the tolerance given to ratings or likes, so their failure reaches the
// caller.
it('fails without the details', async () => {
  vi.spyOn(details, 'GetProductDetails').mockImplementation(missing);
  await expect(service.GetProductDetailById(4711, 9)).rejects.toThrow('no connection');
});

it.each([
  [93000, '17/9_photo_102/20250101/93000'],
  [0, ''],
  [-1, ''],
])('has a picture when it was changed at %i: "%s"', async (last_image_update_at_hms, expected) => {
  // The product is read before the spy goes in, because the spy then hands out this same object
  // with the picture's time added.
  const product = await products.GetProduct();
  const time = { last_image_update_at_ymd: 20250101, last_image_update_at_hms };
  vi.spyOn(products, 'GetProduct').mockResolvedValue(Object.assign(product, time));
  expect(await service.GetPreview(4711, 9)).toMatchObject({ imagePhoto: expected });
});
