/*
 * Runs the whole kiosk against a simulated device, backend and bridge, and checks the start, the
 * menu, availability, recommendations, advertisements, prices and styles. A test changes the
 * content, settings or failures first, then calls start() for the splash screen or open() to get
 * as far as the menu. Changes made later reach the kiosk only after kiosk.wait(), which counts in
 * seconds, and changed products only after refreshProductData() as well. The kiosk is new for each
 * test, but repeated starts within a test share its device, so stored data carries over.
 */
import { TestBed } from '@angular/core/testing';
import { kioskExtra, kioskProduct, TestKiosk } from '../../../testing/test-kiosk';
import { ContentType, Ordertype } from '../../core/enumerations';
import { MenuSortType } from '../../store/models/menu-settings';
import { InitialisationStatus } from './kiosk-terminal';
import { SOTPricePipe } from './sot-price.pipe';
import { styleText } from './sot-style.service';

const everyService = { active: true, use_in_house_service: true, use_pickup_service: true };
/**
 * The time stamp of a well-formed reply, as yyyymmdd and hhmmss: 7 January 2030, 12:00:00. Replies
 * that carry it are wrong or empty only in their data.
 */
const answeredAt = { request_at_ymd: 20300107, request_at_hms: 120000 };

let kiosk: TestKiosk;

beforeEach(() => {
  kiosk = new TestKiosk();
  kiosk.stock([kioskProduct(1, 'Suppe', 5)]);
});

/**
 * Reads the labels anew on each call, in the order shown and across all groups, so one helper
 * checks both content and sorting.
 */
const menu = () =>
  kiosk.sot.GetItemGroups().flatMap(({ products }) => products.map(({ label }) => label));

describe('the start', () => {
  // The name of a row is also the text that the last error line must contain, so it cannot be
  // reworded freely. Each fault takes away one thing that the start needs: records, an order type,
  // a sortiment with products, the network, an answer, or room to store it.
  it.each<[string, () => void]>([
    ['no settings', () => kiosk.put(ContentType.SOTSettings, [])],
    ['no ordertype', () => kiosk.settings({ allow_in_house: false, allow_pickup: false })],
    ['no startpage', () => kiosk.put(ContentType.SOTStartpage, [{ id: 1, active: false }])],
    [
      'no item group',
      () => kiosk.put(ContentType.SOTItemGroup, [{ id: 1, active: true, article_group_ids: null }]),
    ],
    ['no webshop settings', () => kiosk.put(ContentType.WebshopSettings, [])],
    ['no in house item group', () => kiosk.put(ContentType.sub_Product, [])],
    ['no pickup item group', () => kiosk.settings({ pickup_sortiment: 'Z' })],
    ['no internet', () => (kiosk.device.network.isOnline = false)],
    ['no answer', () => kiosk.failing.add('menu/GetAllNewProductDetails3')],
    ['no room', () => (kiosk.device.beforeWrite = () => Promise.reject(new Error('no room')))],
  ])('with %s ends on the error page', async (reason, fault) => {
    // The fault has to come before start(), since the kiosk has only been constructed and stocked
    // so far.
    fault();
    const sot = await kiosk.start();
    expect([kiosk.screen, sot.initalisation_status]).toEqual(['error', InitialisationStatus.error]);
    expect(kiosk.errors.at(-1)).toMatch(
      new RegExp(`AppComponent.init.: LoadServerData try catch.*${reason}`),
    );
  });

  it.each(['sot/GetNewLanguages', 'menu/GetNewProducts4', 'webshop/GetNewArticleAvailabilities'])(
    'is tried again until %s answers',
    async (path) => {
      kiosk.failing.add(path);
      await kiosk.start();
      await kiosk.wait(50);
      // Several retries may have failed by now. The empty list of attempts shows that the bridge
      // is not contacted before the data is complete.
      expect([kiosk.screen, kiosk.bridge.attempts]).toEqual(['error', []]);
      kiosk.failing.clear();
      // No call starts the kiosk again: the next retry has to come by itself within 15 seconds.
      await kiosk.wait(15);
      expect([kiosk.screen, menu()]).toEqual(['splashscreen', ['Suppe']]);
    },
  );

  // These requests succeed, but their replies are unusable: null, an object without its list, or a
  // list with a number in place of a record. Such a reply must count as a failure and leave
  // nothing behind that spoils the next attempt.
  it.each([
    ['sot/GetNewLanguages', null],
    ['sot/GetNewLanguages', { ...answeredAt, languages: [7] }],
    ['recipelinking/GetNewRecipeLinkings', {}],
    ['menu/GetAllNewProductDetails3', {}],
    ['webshop/GetNewArticleAvailabilities', null],
  ])('of a new device is tried again when %s answers %j', async (path, reply) => {
    kiosk.replies.set(path, reply);
    await kiosk.start();
    expect(kiosk.screen).toBe('error');
    kiosk.replies.clear();
    await kiosk.wait(15);
    // The translated key shows that real texts were loaded in the end, and not merely that the
    // page changed.
    expect([kiosk.screen, kiosk.sot.TranslateKeyToLanguage('de', 'ok')]).toEqual([
      'splashscreen',
      'OK',
    ]);
    expect(console.error).not.toHaveBeenCalledWith(expect.stringContaining('Locale'));
  });

  // The first start goes through although the style fails, and stores the texts. The second runs
  // on the same device, so it can fall back on them when the language request fails.
  it('makes do with the texts of last time, and without a style', async () => {
    kiosk.failing.add('sot/GetNewStyle');
    await kiosk.start();
    kiosk.failing.add('sot/GetNewLanguages');
    const sot = await kiosk.start();
    expect([kiosk.screen, sot.TranslateKeyToLanguage('de', 'main_basket')]).toEqual([
      'splashscreen',
      'Warenkorb',
    ]);
  });

  // A location is required and a port must be within range, which 99999 is not, as ports end at
  // 65535. A port left out is accepted. The empty list of dialogs means that no loader covers the
  // final page.
  it.each([
    [{ location: undefined }, 'error'],
    [{ port: 99_999 }, 'error'],
    [{ port: undefined }, 'splashscreen'],
  ])('with %o ends on the page %s, uncovered', async (address, screen) => {
    await kiosk.start(address);
    expect([kiosk.screen, kiosk.dialogs]).toEqual([screen, []]);
  });

  it('waits for the bridge, and greets in the default language', async () => {
    kiosk.settings({ default_language: 'en' });
    // With the bridge down the start is not an error: it stays at open_connection under the
    // loader, and goes on within a second of the bridge coming up.
    kiosk.bridge.isRunning = false;
    const sot = await kiosk.start();
    expect([sot.initalisation_status, kiosk.dialogs]).toEqual([
      InitialisationStatus.open_connection,
      ['loader'],
    ]);
    kiosk.bridge.isRunning = true;
    await kiosk.wait(1);
    expect([kiosk.screen, kiosk.dialogs, sot.GetCurrentLanguage()]).toEqual([
      'splashscreen',
      [],
      'en',
    ]);
  });

  // Three starts on one device: at the usual location, at 4712, and back again. Clearing the
  // requests before the last start leaves only its own to be checked.
  it('back at a former location fetches all details at once', async () => {
    await kiosk.start();
    await kiosk.start({ location: 4712 });
    kiosk.device.requests.length = 0;
    await kiosk.start();
    const asked = kiosk.device.requests.filter(({ path }) => path.includes('ProductDetails'));
    // A single request since 19000101 asks for everything in one go. Changes since the first visit
    // would not do, because the details are fetched afresh after a change of location.
    expect(asked.map(({ body }) => body['changes_since_ymd'])).toEqual([19000101]);
    // Documents of the location that was left are gone from the device.
    expect([...kiosk.device.documents.keys()].filter((name) => name.includes('4712'))).toEqual([]);
  });
});

describe('the menu', () => {
  it('leaves out what is not for sale, and gathers linked products', async () => {
    // Only products 1, 6 and 7 can be sold: 2 is ruled out by its usingtype, 3 is deleted, 4 is
    // not saleable and the schedule of 5 ended in 2020.
    kiosk.stock([
      kioskProduct(1, 'Suppe', 5, { tag_ids: [1, 2] }),
      kioskProduct(2, 'Gutschein', 5, { usingtype: -4 }),
      kioskProduct(3, 'Alt', 5, { deleted: true }),
      kioskProduct(4, 'Zutat', 5, { saleable: false }),
      kioskProduct(5, 'Spargel', 5, { scheduled: true, scheduled_to_ymd: 20200101 }),
      kioskProduct(6, 'Penne', 4.2, { tag_ids: [1] }),
      kioskProduct(7, 'Spaghetti', 3.5),
    ]);
    const link = {
      use_sot: true,
      sot_ordertype_inhouse: true,
      groups: [{ content_type: 904, content_id: 1 }],
    };
    // Pasta hides Penne as an entry of its own but still contains it, while Spaghetti appears both
    // alone and within Pasta. Leer has no product that can be sold, so it does not appear at all.
    kiosk.put(ContentType.RecipeLinking, [
      {
        ...link,
        id: 1,
        name_de: 'Pasta',
        products: [{ product_id: 6, hide: true }, { product_id: 7 }],
      },
      { ...link, id: 2, name_de: 'Leer', products: [{ product_id: 4 }] },
    ]);
    const sot = await kiosk.open();
    expect(menu()).toEqual(['Suppe', 'Spaghetti', 'Pasta']);
    // The linked entry shows the lowest price of its products, 3.50 and not 4.20. pop() takes it
    // from a list filtered for this call, so the menu read next still has it.
    expect(sot.GetItemGroups()[0].products.pop()!.show_price).toBe(3.5);
    sot.SetProductTagFilter([1]);
    // Pasta passes the filter through the tag of Penne, although Penne itself is hidden. With two
    // tags in the filter an entry needs both, which leaves Suppe.
    expect(menu()).toEqual(['Suppe', 'Pasta']);
    sot.SetProductTagFilter([1, 2]);
    expect(menu()).toEqual(['Suppe']);
    await kiosk.do(sot.GoToMenu(Ordertype.pickup));
    // The link is for in house orders only, so Pasta is missing here. Spaghetti has no tags, so
    // its return shows that the tag filter ended with the change to the menu.
    expect(menu()).toEqual(['Suppe', 'Spaghetti']);
  });

  it('is in the alphabetical order of the default language', async () => {
    kiosk.stock([
      kioskProduct(1, 'Ente', 5, { label_en: 'Duck' }),
      kioskProduct(2, 'Huhn', 5, { label_en: 'Chicken' }),
    ]);
    kiosk.settings({ sort_type: MenuSortType.Alphabetic, default_language: 'en' });
    await kiosk.open();
    // By the German labels Ente would come before Huhn; the English ones reverse the two.
    expect(menu()).toEqual(['Chicken', 'Duck']);
  });

  it('takes over changed products when asked, and keeps the change when that fails', async () => {
    const sot = await kiosk.start();
    kiosk.put(ContentType.sub_Product, [kioskProduct(1, 'Suppe', 5, { deleted: true })]);
    await kiosk.wait(600);
    // The expectation is attached before kiosk.do() lets the refresh run, otherwise the rejection
    // would for a moment have no handler.
    const failure = expect(sot.refreshProductData()).rejects.toThrow('no in house item group');
    await kiosk.do();
    await failure;
    // A failed takeover leaves the old menu in use, and ProductsChanged stays true so that it can
    // be tried again.
    expect([menu(), sot.ProductsChanged, sot.initalisation_status]).toEqual([
      ['Suppe'],
      true,
      InitialisationStatus.done,
    ]);
    kiosk.put(ContentType.sub_Product, [kioskProduct(1, 'Eintopf', 5)]);
    await kiosk.wait(600);
    // The new product has been fetched, but the menu does not change under a guest: only the
    // refresh below puts Eintopf in place of Suppe.
    expect(menu()).toEqual(['Suppe']);
    await kiosk.do(sot.refreshProductData());
    expect([menu(), sot.ProductsChanged]).toEqual([['Eintopf'], false]);
  });

  it('takes over the details and tags that come after their product', async () => {
    const sot = await kiosk.start();
    // One round of background updates, with a takeover only if something changed. Otherwise false
    // is passed to kiosk.do() and no refresh is made.
    const nextTurn = async () => {
      await kiosk.wait(600);
      await kiosk.do(sot.ProductsChanged && sot.refreshProductData());
    };
    kiosk.stock([kioskProduct(1, 'Suppe', 6)], { 1: { allergens_de: '*Ac' } });
    kiosk.put(ContentType.ProductTag, [{ id: 77, active: true }]);
    // The product arrives while its details and the tags fail. The three rounds then let in the
    // product, its details and the tag, one after another.
    kiosk.failing.add('menu/GetAllNewProductDetails3').add('webshop/GetNewArticleTags');
    await nextTurn();
    // The new price is in use already, with the allergens still empty.
    expect([kiosk.product(1).price, kiosk.product(1).details.allergens]).toEqual([6, []]);
    kiosk.failing.delete('menu/GetAllNewProductDetails3');
    await nextTurn();
    expect(kiosk.product(1).details.allergens).toHaveLength(1);
    kiosk.failing.clear();
    await nextTurn();
    expect(sot.GetProductTagsByIds([77])).toHaveLength(1);
    await kiosk.wait(600);
    // A round without news must not report a change, or the kiosk would rebuild its products for
    // nothing.
    expect(sot.ProductsChanged).toBe(false);
  });

  describe('without the details of a dish', () => {
    const one = 'menu/GetNewProductDetails3';
    const all = 'menu/GetAllNewProductDetails3';
    // An answer that says there are no details, as opposed to a request that fails. The tests
    // below depend on this difference.
    const none = { ...answeredAt, product_details: null };

    // The last two columns say whether the dish is sold when the request for its details fails,
    // and when it is answered with none. A dish that may have extras is sold only after an answer,
    // one known to have extras in neither case.
    it.each([
      ['without extras', { hasExtras: false }, true, true],
      ['with extras', { hasExtras: true }, false, false],
      ['that may have extras', { hasExtras: undefined }, false, true],
      ['of a coupon, with extras', { hasExtras: true, saleable: false }, false, false],
    ])('sells one %s only as far as that is safe', async (_, record, whenFailed, whenNone) => {
      kiosk.stock([kioskProduct(1, 'Suppe', 5), kioskProduct(2, 'Nusskuchen', 4, record)]);
      kiosk.replies.set(all, { ...answeredAt, product_details: [] }).set(one, none);
      // Opens the kiosk again for each setting, on the same device, and reads whether the second
      // product can be sold.
      const isAvailable = async (use_allergens: boolean) => {
        kiosk.settings({ use_allergens });
        await kiosk.open();
        return kiosk.product(2).is_available;
      };
      // Once the backend has answered that there are no details, the use of allergens makes no
      // difference.
      expect([await isAvailable(true), await isAvailable(false)]).toEqual([whenNone, whenNone]);
      kiosk.failing.add(one);
      // After a failure the allergens are unknown, so with use_allergens on nothing is sold. With
      // it off, only a dish known to have no extras is.
      expect([await isAvailable(true), await isAvailable(false)]).toEqual([false, whenFailed]);
    });

    it('asks for them again a minute later', async () => {
      const soup = kioskProduct(1, 'Suppe', 5);
      const cakes = [kioskProduct(2, 'Nusskuchen', 4), kioskProduct(3, 'Mohnkuchen', 4)];
      // The key joins the location and the sortiment, so these records are the products to take
      // away under pickup_sortiment B.
      const takeAway = { type: ContentType.sub_Product, key: '4711_B' };
      kiosk.settings({ pickup_sortiment: 'B' });
      kiosk.content.replace({ ...takeAway, records: [soup] });
      const sot = await kiosk.start();
      kiosk.stock([soup, ...cakes], { 3: { allergens_de: '*Ac' } });
      // The first cake is sold both ways, the second only to take away.
      kiosk.put(ContentType.sub_Product, [soup, cakes[0]]);
      kiosk.content.replace({ ...takeAway, records: cakes });
      kiosk.failing.add(all).add(one);
      await kiosk.wait(600);
      await kiosk.do(sot.refreshProductData());
      // Only the requests of the retry a minute later are to be counted, not those made while the
      // products were loaded.
      kiosk.device.requests.length = 0;
      await kiosk.wait(60);
      expect([kiosk.product(3).is_available, sot.ProductsChanged]).toEqual([false, false]);
      // A backend that is down is not asked for each dish.
      expect(kiosk.device.requests.filter(({ path }) => path === one)).toHaveLength(1);
      // Nor does a dish that always fails keep the others off sale.
      kiosk.failing.delete(one);
      // The former answer function is kept before it is replaced, as the new one calls it. Only
      // dish 2 is led to the path broken and goes on failing.
      const { answer } = kiosk.device;
      kiosk.device.answer = (path, body) =>
        answer(path === one && body['id'] === 2 ? 'broken' : path, body);
      await kiosk.wait(60);
      expect(sot.ProductsChanged).toBe(true);
      await kiosk.do(sot.refreshProductData());
      const { is_available, details } = kiosk.product(3);
      // Dish 3 is sold again, with the one allergen from its details, although dish 2 still has
      // none.
      expect([is_available, details.allergens.length]).toEqual([true, 1]);
    });
  });

  it('sells nothing without a price, and does without lists that are none', async () => {
    // Brot without a price stays in the menu but cannot be sold, while Cola, whose prices are no
    // list, is left out altogether.
    kiosk.stock([
      kioskProduct(1, 'Suppe', 5, { tag_ids: 7 }),
      kioskProduct(2, 'Brot', 1, { price: null }),
      kioskProduct(3, 'Cola', 3, { prices: 'x' }),
    ]);
    kiosk.put(ContentType.SOTAdvertisement, [{ ...everyService, id: 1, languages: 7 }]);
    kiosk.put(ContentType.SOTRecommendationRules, [
      { ...everyService, id: 1, needed_article_group_ids: '', product_ids: [1, 2, 3] },
    ]);
    const sot = await kiosk.open();
    expect([menu(), kiosk.product(2).is_available]).toEqual([['Suppe', 'Brot'], false]);
    // The empty string in place of needed groups counts as no condition, so the rule applies; of
    // its three products only Suppe can be sold.
    expect(sot.GetRecommendations().map(({ label }) => label)).toEqual(['Suppe']);
    // A number in place of the languages hides the advertisement, and one in place of the tags
    // gives a product without tags.
    expect([sot.GetAdvertisments(), kiosk.product(1).product_tag_ids]).toEqual([[], []]);
  });

  it('reads English or German in a third language', async () => {
    const extras = [kioskExtra(11, 'Käse', 1, { title_en: 'Cheese' }), kioskExtra(12, 'Ei', 1)];
    kiosk.stock([kioskProduct(1, 'Suppe', 5)], {
      1: {
        extras,
        allergens_de: '',
        allergens_en: '*Ac',
        additives_en: '*Z1',
        nutrition_values_en: 'Fett\t1 g',
      },
    });
    kiosk.put(ContentType.SOTLanguages, [{ id: 0, languages: { de: {}, en: {}, fr: {} } }]);
    const sot = await kiosk.open();
    const { details, extraGroups } = kiosk.product(1);
    // The German text is empty, so the English one is used even while the kiosk is in German.
    expect(details.allergens).toHaveLength(1);
    sot.ChangeLanguage('en');
    const english = details.allergens;
    expect(english).toEqual(['Contains eggs or products derived from them']);
    // True means that the language was switched. It is false for the language already in use and
    // for one that is not offered.
    expect([sot.ChangeLanguage('fr'), sot.ChangeLanguage('fr'), sot.ChangeLanguage('it')]).toEqual([
      true,
      false,
      false,
    ]);
    // In French, Käse is shown by its English title, and Ei, which has none, by its German one.
    expect(extraGroups[0].extra_items.map(({ title }) => title)).toEqual(['Cheese', 'Ei']);
    expect([details.allergens, details.nutritions.nutritionItemViewModels.length]).toEqual([
      english,
      1,
    ]);
  });

  it('draws tags without scripts or foreign fills, and tells of an unknown one once', async () => {
    const svg = '<svg onload="x()"><script>x()</script><path d="M0 0"/></svg>';
    kiosk.put(ContentType.ProductTag, [
      { id: 1, active: true, sort_no: 2, svg, color: 'url(http://other.example/)' },
      { id: 2, active: true, sort_no: 1, svg, color: 'red' },
    ]);
    const sot = await kiosk.open();
    // Tag 2 comes first by its sort_no. Tag 9 is unknown and left out, though asked for twice.
    const [red, plain] = sot
      .GetProductTagsByIds([1, 9, 2, 9])
      .map(({ svg_html }) => String(svg_html));
    expect(red).toContain('fill: red');
    // The script and the onload attribute are stripped, and a colour that is a url() is not
    // written as a fill.
    expect(plain).toContain('<svg><path d="M0 0"></path></svg>');
    expect(kiosk.errors.filter((line) => line.includes('no product_tag'))).toHaveLength(1);
  });
});

describe('availability', () => {
  // Ids and counts are parallel lists joined by |, and the blacklist is a list of its own.
  const stock = (product_ids: string, product_ids_count: string, product_ids_blacklist = '') =>
    kiosk.put(ContentType.ArticleAvailabililty, [
      { id: 1, location: 4711, product_ids, product_ids_count, product_ids_blacklist },
    ]);

  // With 2 in reserve, a count of 3 leaves 1 and a count of 2 leaves 0. A count of -1, one that is
  // no number, or lists of unequal length mean not counted, so the product is sold. In the last
  // row the counts are unusable too, yet the blacklist still blocks the product.
  it.each([
    ['1', '3', '', 1, true],
    ['1', '2', '', 0, false],
    ['1', '-1', '', -1, true],
    ['1', 'x', '', -1, true],
    ['1|2', '0', '', -1, true],
    ['1|', '0', '', 0, false],
    ['1|2', '0|', '', 0, false],
    ['1|2', '0', '|1|', -1, false],
  ])(
    'of %s with counts %s and blacklist "%s", two in reserve',
    async (ids, counts, blacklist, count, isAvailable) => {
      kiosk.settings({ min_product_availability: 2 });
      stock(ids, counts, blacklist);
      const sot = await kiosk.open();
      expect([sot.AvailabilityGetProductCount(1), kiosk.product(1).is_available]).toEqual([
        count,
        isAvailable,
      ]);
    },
  );

  it('changes with the next order', async () => {
    const sot = await kiosk.open();
    // Without this the minute of waiting below could bring up the dialog for an inactive guest.
    sot.StopInactiveDialogTimer();
    stock('1', '0');
    await kiosk.wait(60);
    // The count of 0 has been fetched by now but is held back until GoToMenu() begins the next
    // order.
    expect(kiosk.product(1).is_available).toBe(true);
    await kiosk.do(sot.GoToMenu(Ordertype.inHouse));
    expect(kiosk.product(1).is_available).toBe(false);
  });
});

it('recommends by the groups in the basket', async () => {
  kiosk.stock([
    kioskProduct(1, 'Suppe', 5),
    kioskProduct(2, 'Cola', 3, { wgr_grp_id_item: 2 }),
    kioskProduct(3, 'Brot', 1),
  ]);
  // Rule 1 wants group 1 in the basket and group 2 not in it, rule 2 has no condition, and rule 3
  // does not apply in house. Product 9 does not exist and must simply be skipped.
  kiosk.put(ContentType.SOTRecommendationRules, [
    {
      ...everyService,
      id: 1,
      needed_article_group_ids: [1],
      missing_article_group_ids: [2],
      product_ids: [1, 2, 9],
    },
    { ...everyService, id: 2, product_ids: [3] },
    { ...everyService, id: 3, use_in_house_service: false, product_ids: [2] },
  ]);
  const sot = await kiosk.open();
  // Sorted, because recommendations come in a random order.
  const recommended = () =>
    sot
      .GetRecommendations()
      .map(({ label }) => label)
      .sort();
  expect(recommended()).toEqual(['Brot']);
  sot.GetBasket().addProduct(kiosk.product(1));
  // Suppe fulfils rule 1 and is not recommended itself while it is in the basket. Adding Cola then
  // brings in group 2 and ends the rule.
  expect(recommended()).toEqual(['Brot', 'Cola']);
  sot.GetBasket().addProduct(kiosk.product(2));
  expect(recommended()).toEqual(['Brot']);
});

it('advertises by language, weekday and hour', async () => {
  const noon = { use_limitation: true, limitation_start_hms: 110000, limitation_end_hms: 130000 };
  kiosk.put(
    ContentType.SOTAdvertisement,
    [
      {},
      { languages: ['en'] },
      { ...noon, limitation_days: 1 },
      { ...noon, limitation_days: 0b1111110 },
      { ...noon, limitation_days: 1, limitation_end_hms: 115959 },
    ].map((record, id) => ({ ...everyService, id, sort_no: -id, languages: ['de'], ...record })),
  );
  // It is Monday, at noon.
  expect((await kiosk.open()).GetAdvertisments().map(({ model }) => model.id)).toEqual([2, 0]);
});

it('writes prices in the language of the moment', async () => {
  const sot = await kiosk.open();
  // The pipe is created by hand, so it needs an injection context around it.
  const pipe = TestBed.runInInjectionContext(() => new SOTPricePipe());
  expect([pipe.transform(0.5, '+p c'), pipe.transform(-2, '+p c'), pipe.transform(1234.5)]).toEqual(
    ['+0,50 €', '-2,00 €', '1.234,50 €'],
  );
  sot.ChangeLanguage('en');
  // The same pipe now writes English separators, so the language is looked up at each call and not
  // when the pipe is made.
  expect(pipe.transform(1234.5)).toBe('1,234.50 €');
});

it('writes font rules after the style variables', () => {
  const entries = [
    { key: '[fonts-block]', value: '@font-face {}' },
    { key: '--color4', value: 'red' },
  ];
  expect(styleText(entries)).toBe(':root {\r\n--color4:red;\r\n}\r\n@font-face {}');
});
