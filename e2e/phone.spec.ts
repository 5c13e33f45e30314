import { expect, test } from './fixtures/test.ts';

const isList = (path: string) => /\/GetNew(?!Version)/.test(path);

test('a phone registers once and stays signed in when the app starts again', async ({
  page,
  platform,
}) => {
  const sent = async (path: string) => (await platform.requests(path)).map(({ body }) => body);

  await page.goto('app/?device=android');
  // The complete synchronisation asks for these last.
  await expect.poll(() => sent('webshop/GetOrderHistory')).not.toHaveLength(0);
  expect(await sent('account/GetDeviceToken')).toEqual([
    expect.objectContaining({ platform: 'Android', version: '15' }),
  ]);
  const lists = (await platform.requests('')).map(({ path }) => path).filter(isList);
  expect(lists).toEqual([...new Set(lists)]);
  // The build brings the news, so only what has changed since is asked for.
  expect((await sent('news/GetNewNews'))[0].changes_since_ymd).toBeGreaterThan(19000101);

  await page.reload();
  const signInCheck = expect.objectContaining({ changes_since_ymd: '20300101' });
  await expect.poll(() => sent('like/GetNewLikes')).toContainEqual(signInCheck);
  expect(await sent('account/GetDeviceToken')).toHaveLength(1);
  expect(await sent('account/SignInAnonymous')).toHaveLength(1);
});

test('a phone that starts without network shows what it has on board, and that alone', async ({
  page,
  platform,
}) => {
  await platform.device({ device: 'android', online: false });
  await page.goto('app/');
  await expect(page.getByText('Keine Verbindung')).toBeVisible();
  await expect(page.getByText('Gutscheine')).toBeVisible();
  await expect(page.getByText('Fehlgeschlagen')).toHaveCount(0);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
