import { expect, test } from './fixtures/test.ts';

const everyDay = (type: number, start_hms: number, end_hms: number) =>
  [1, 2, 3, 4, 5, 6, 7].map((weekday) => ({
    type,
    weekday,
    open: true,
    times: [{ start_hms, end_hms }],
  }));

/** Numbers of the demo company, so that its menu covers them. */
const places = [
  { tes_cus_nr: 4711, label_de: 'Altstadt', sort_nr: 3, latitude: 47.6636, longitude: 9.175 },
  { tes_cus_nr: 4712, label_de: 'Seeblick', sort_nr: 2, latitude: 47.75, longitude: 9.175 },
  { tes_cus_nr: 4713, label_de: 'Berlin', sort_nr: 1, latitude: 0, longitude: 0 },
].map((place) => ({
  label_en: '',
  street: 'Hauptstraße 1',
  zip: '78462',
  location: 'Konstanz',
  phone_no: '',
  mail: '',
  participate: true,
  visible: true,
  deleted: false,
  service_pickup: true,
  open_days: [...everyDay(0, 110000, 220000), ...everyDay(1, 170000, 220000)],
  last_image_update_at_ymd: 20250101,
  last_image_update_at_hms: 93000,
  last_map_image_update_by: 0,
  ...place,
}));

test('a guest finds the nearest restaurant and orders before it opens', async ({
  page,
  context,
  platform,
}) => {
  await platform.records(4, places, { replace: true });
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 47.66, longitude: 9.175 });
  await page.clock.setFixedTime('2025-06-10T12:00:00');
  await page.goto('webshop/#/location');
  await page.getByRole('button', { name: 'Annehmen' }).click();

  const cards = page.locator('qd-locationcard');
  await expect(cards).toContainText([/Altstadt.*< 1 km/s, /Seeblick.*10 km/s, /Berlin/]);
  await expect(cards.last()).not.toContainText('km');

  const search = page.getByRole('searchbox');
  await search.fill('see');
  await expect(cards).toHaveCount(1);
  await page.getByRole('tab', { name: 'Karte' }).click();
  await page.getByRole('button', { name: 'Seeblick' }).click();
  await page.getByRole('link', { name: 'Seeblick' }).click();

  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Seeblick');
  await expect(page.getByRole('button', { name: 'Öffnungszeiten' })).toContainText('Geöffnet');
  await page.getByRole('tab', { name: 'Bestellen' }).click();
  await page.getByRole('button', { name: 'Abholen' }).click();
  const notice = page.getByRole('dialog');
  await expect(notice).toContainText('17:00 - 22:00');
  await notice.getByRole('button', { name: 'Weiter' }).click();
  await expect(page).toHaveURL(/#\/menugroup$/);

  await page.goBack();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Seeblick');
  await page.goto('webshop/#/locationdetail/4711');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Altstadt');
});

test('a basket is not lost on the page of another restaurant', async ({ page }) => {
  await page.clock.setFixedTime('2025-06-11T13:00:00');
  const pickUpAt = async (location: number) => {
    await page.goto(`webshop/#/locationdetail/${location}`);
    await page.getByRole('tab', { name: 'Bestellen' }).click();
    await page.getByRole('button', { name: 'Abholen' }).click();
  };
  await page.goto('webshop/#/location');
  await page.getByRole('button', { name: 'Annehmen' }).click();
  await pickUpAt(4711);
  await page.getByRole('link', { name: 'Desserts' }).click();
  const cookie = page.locator('qd-articlecard', { hasText: 'Schokocookie' });
  await cookie.getByRole('button').click();
  const basket = page.locator('#header-icon-basket').locator('..');
  await expect(basket).toHaveText('1');

  await pickUpAt(4715);
  const question = page.getByRole('dialog');
  await expect(question).toContainText('Produkte für Standort Brivola Altstadt hinterlegt');
  await question.getByRole('button', { name: 'Fortsetzen' }).click();
  await expect(question).toHaveCount(0);
  await expect(page).toHaveURL(/locationdetail\/4715$/);
  await expect(basket).toHaveText('1');

  await page.getByRole('button', { name: 'Abholen' }).click();
  await question.getByRole('button', { name: 'Neue Bestellung' }).click();
  await expect(page).toHaveURL(/#\/menugroup$/);
  await expect(basket).toHaveCount(0);
});
