import { expect, test } from './fixtures/test.ts';

test('a bowl is put together, priced, and goes into the basket once', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await page.goto('webshop/?type=jump&ser=1&loc=4711');
  await page.getByRole('button', { name: 'Annehmen' }).click();
  await page.getByRole('link', { name: 'Bowls & Salate' }).click();
  await page.getByRole('link', { name: 'Falafel-Bowl' }).click();

  const buy = page.getByRole('button', { name: 'In den Warenkorb' });
  await expect(page.getByText('Bitte wähle noch: Deine Basis')).toBeVisible();
  await expect(buy).toBeDisabled();
  await page.getByRole('checkbox', { name: 'Sesamreis' }).click();
  await expect(buy).toContainText('11,90 €');
  await page.getByRole('checkbox', { name: 'Halloumi' }).click();
  const halloumi = page.getByRole('listitem').filter({ hasText: 'Halloumi' });
  await halloumi.getByRole('button', { name: 'Mehr' }).click();
  await page.locator('qd-buybar').getByRole('button', { name: 'Mehr' }).click();
  await expect(buy).toContainText('33,80 €');

  await buy.dblclick();
  await expect(page).toHaveURL(/menugroup/);
  await expect(page.getByRole('button', { name: 'Warenkorb, 2' })).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Bitte wähle noch: Deine Basis')).toBeVisible();
});
