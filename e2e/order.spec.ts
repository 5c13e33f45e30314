import type { Page } from '@playwright/test';
import { expect, test } from './fixtures/test.ts';

const item = (id: number, count: number, variable_price: number) => ({
  id,
  count,
  variable_price,
  valid_date_ymd: 0,
  comment: '',
});

/** Lets the guest change the basket that is kept on the device. */
async function unlockBasket(page: Page): Promise<void> {
  await page.evaluate(async () => {
    const opened = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve) => (request.onsuccess = () => resolve(request.result)));
    const database = await opened(indexedDB.open('quendo'));
    const store = () => database.transaction('dic', 'readwrite').objectStore('dic');
    const entry = await opened(store().get('local_value_storage'));
    const stored = JSON.parse(entry.value);
    stored.data_models.WebshopBasket.value.fixedBasket = false;
    await opened(store().put({ ...entry, value: JSON.stringify(stored) }));
  });
  await page.reload();
}

test('a basket put together elsewhere is shown, kept, and changed only when it may be', async ({
  page,
  platform,
}) => {
  const basket = {
    location: 4711,
    token: 'T1',
    items: [item(20982, 2, 25), item(20981, 1, 33.5)],
  };
  await platform.records('fixed_basket', [basket], { key: 'T1/H1' });
  await page.goto('webshop/?token=T1&hash=H1');
  await page.getByRole('button', { name: 'Annehmen' }).click();
  const lines = page.locator('qd-webshop li');
  await expect(lines).toHaveText([
    'Gutschein über 25 €2x50,00 €',
    'Gutschein mit Wunschbetrag1x33,50 €',
  ]);
  const total = page.locator('qd-webshop dd.total');
  await expect(total).toHaveText('83,50 €');
  await expect(lines.getByRole('button')).toHaveCount(0);

  await page.goto('webshop/#/webshop');
  await unlockBasket(page);
  await lines.first().getByRole('button', { name: 'Mehr' }).click();
  await expect(total).toHaveText('108,50 €');
  await expect(page.locator('.badge').first()).toHaveText('4');
  await lines.last().getByRole('button', { name: 'Weniger' }).click();
  await expect(lines).toHaveText(['Gutschein über 25 € 3 75,00 €']);

  await page.reload();
  await expect(total).toHaveText('75,00 €');
  for (const _ of [3, 2, 1]) {
    await lines.getByRole('button', { name: 'Weniger' }).click();
  }
  await expect(page.getByText('Entschuldigung')).toBeVisible();
});
