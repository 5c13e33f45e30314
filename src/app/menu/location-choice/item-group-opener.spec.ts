/*
 * Checks at which location the link to an item group opens, going through NavigationHelper to
 * ItemGroupOpener in a demo shop. Each test calls start to set up the guest, then navigates and
 * looks at the sheets shown, the pages opened and the state of the order. The table covers the
 * order of precedence among start address, link and favourites, and the last test covers an order
 * already begun.
 */
import { TestBed } from '@angular/core/testing';
import { DemoShop } from '../../../testing/demo-shop';
import { WebShopMode } from '../../core/enumerations';
import { UserInfo } from '../../server/user-info';
import { ITEM_GROUP_OPENER, NavigationHelper } from '../../shell/routing/navigation-helper';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { LikeService } from '../../store/user/like.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { ItemGroupOpener } from './item-group-opener';

let shop: DemoShop;

beforeEach(() => (shop = new DemoShop()));
afterEach(() => shop.close());

async function start({ loc = '', liked = [] as number[], isRegistered = true } = {}) {
  // Only this location gets the number 7, so a start address with loc 7 leads to 102, while 8
  // finds no location.
  Object.assign(shop.company.locations[1], { plavoLocationID: 7 });
  shop.providers.push(
    { provide: ITEM_GROUP_OPENER, useValue: async () => TestBed.inject(ItemGroupOpener) },
    { provide: RouterHelperService, useValue: { getInitialQueryParameters: () => ({ loc }) } },
    { provide: LikeService, useValue: { GetContentIDForActiveLikes: async () => liked } },
  );
  shop.customer.record = isRegistered
    ? Object.assign(new UserInfo(), { fname: 'Anna' })
    : undefined;
  await shop.open();
  // The spy needs the injector, and the injector takes no more providers once it exists, so this
  // follows the pushes above.
  vi.spyOn(TestBed.inject(UserHelperService), 'IsRegistered', 'get').mockReturnValue(isRegistered);
  return TestBed.inject(NavigationHelper);
}

it.each([
  ['the start address before all', { loc: '7' }, 101, false],
  ['the link, where the start address names none', { loc: '8', liked: [101] }, 102, false],
  ['the only favourite', { liked: [102] }, null, false],
  ['a question, where the link names one without menu', { liked: [101] }, 999, true],
  ['a question, with two favourites', { liked: [101, 102] }, null, true],
  ['a question, without an account', { liked: [101], isRegistered: false }, null, true],
])('the location of an item group comes from %s', async (_, guest, wanted, isAsked) => {
  const helper = await start(guest);
  // The queued answer is 102 as well, so the final location is the same in each row. Whether the
  // guest was asked shows only in shop.sheets.
  shop.answers.push(102);
  await helper.navigateToItemGroup(wanted, 5);
  expect(shop.sheets).toEqual(isAsked ? [[101, 102]] : []);
  expect([shop.service.locationID, shop.pages]).toEqual([102, ['/menu/5']]);
});

it('an order goes on at its location, and is not given up for another without a yes', async () => {
  const helper = await start();
  await shop.choose(WebShopMode.TakeAway, 101);
  await shop.service.addItemToShippingCart(101, 1);
  // The order is already at 101, so this link opens its page. The next two find no queued answer
  // for their sheets, so pages, service and basket stay as they are.
  await helper.navigateToItemGroup(101, 5);
  await helper.navigateToItemGroup(102, 6);
  await helper.navigateToItemGroup(null, 7);
  expect(shop.pages).toEqual(['/menu/5']);
  expect(shop.sheets).toHaveLength(2);
  expect(shop.service.getServiceMode()).toBe(WebShopMode.TakeAway);
  expect(shop.service.getShippingCartItems()).toHaveLength(1);
});
