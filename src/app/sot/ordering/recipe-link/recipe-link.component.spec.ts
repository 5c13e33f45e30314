/*
 * Opens a recipe link with four products on a test kiosk and compares the headings of the dishes
 * drawn. Two products are out of season and must be missing; one in season and one that is on the
 * blacklist must both appear.
 */
import { kioskProduct, TestKiosk } from '../../../../testing/test-kiosk';
import { ContentType } from '../../../core/enumerations';
import { RecipeLinkComponent } from './recipe-link.component';

it('lists what the menu would list: no dish out of season, but what is sold out', async () => {
  const season = (from: number, to: number) => ({
    scheduled: true,
    scheduled_from_ymd: from,
    scheduled_to_ymd: to,
    scheduled_from_hms: 0,
    scheduled_to_hms: 235959,
  });
  const kiosk = new TestKiosk();
  // The result depends on the kiosk's date, which has to lie within the range of the second
  // product and outside those of the first and the third.
  kiosk.stock([
    kioskProduct(1, 'Spargel', 9, season(20290401, 20290624)),
    kioskProduct(2, 'Grünkohl', 9, season(20291101, 20300228)),
    kioskProduct(3, 'Erdbeeren', 9, season(20300501, 20300731)),
    kioskProduct(4, 'Kartoffeln', 9),
  ]);
  kiosk.put(ContentType.ArticleAvailabililty, [
    { id: 1, location: 4711, product_ids: '', product_ids_count: '', product_ids_blacklist: '4' },
  ]);
  kiosk.put(ContentType.RecipeLinking, [
    {
      id: 1,
      name_de: 'Vom Feld',
      use_sot: true,
      sot_ordertype_inhouse: true,
      sot_ordertype_takeaway: true,
      groups: [{ content_type: 904, content_id: 1 }],
      products: [1, 2, 3, 4].map((product_id) => ({ product_id, hide: true })),
    },
  ]);
  const sot = await kiosk.open();
  const [group] = sot.GetItemGroups();
  // The first entry has to be the recipe link itself; for a plain product the component would draw
  // no dishes.
  await kiosk.do(sot.OpenProduct(group.products[0], group, null, () => undefined));
  expect(kiosk.draw(RecipeLinkComponent).texts('h3')).toEqual(['Grünkohl', 'Kartoffeln']);
});
