/*
 * Serves the webshop of a second company from its own small web server and orders a pizza there
 * for cash. The shop fixture gives that server a loopback address next to the platform's, so shop
 * and backend are different origins to the browser. The single test then checks title, colour and
 * wording of this company, and that the payment reached the backend from the shop's origin.
 */
import { once } from 'node:events';
import { createServer } from 'node:http';
import { sendProductFile } from '../platform/product-files.ts';
import { expectAccessible } from './fixtures/accessibility.ts';
import {
  arriveOnFriday,
  chooseMethod,
  cash,
  dish,
  expectStep,
  expectThanks,
  guestWithPhone,
  payButton,
} from './fixtures/ordering.ts';
import { hasOneHost } from './fixtures/hosts.ts';
import { expect, test as base } from './fixtures/test.ts';

/** The second company's shop, from a plain web server beside the worker's platform. */
const test = base.extend<{ shop: string }>({
  shop: async ({ platform }, use) => {
    const host = new URL(platform.address).hostname.replace(/^127\.0\./, '127.3.');
    const server = createServer((request, response) => {
      const { pathname } = new URL(request.url!, platform.address);
      // The promise tells whether a file was sent; only when none was does the server answer with
      // 404 itself.
      void sendProductFile('/companies/second-company/webshop' + pathname, response).then(
        (isSent) => isSent || response.writeHead(404).end(),
      );
    });
    // The address is handed to the test only once the server accepts connections. Port 8000 can be
    // the platform's as well, because the host differs.
    await once(server.listen(8000, host), 'listening');
    await use(`http://${host}:8000/`);
    // Connections the browser keeps open would otherwise hold the server, and with it the port,
    // beyond the test.
    server.close().closeAllConnections();
  },
});

test.skip(hasOneHost, 'The shop needs an address beside that of its backend.');

test('a second company sells in its own colours and words, with its backend on another host', async ({
  page,
  platform,
  shop,
}) => {
  // Fits the general word and this company's own, so the button is found on steps with either
  // text.
  const next = page.getByRole('button', { name: /^(Weiter|Avanti)/ });
  await arriveOnFriday(page, shop + '?type=jump&ser=1&loc=4711');
  await expect(page).toHaveURL(shop + '#/menugroup');
  await expect(page).toHaveTitle('Rossana & Figli');
  await page.goto(`${shop}#/menudetail/-1/${dish.pizza}/4711`);
  await page.getByRole('button', { name: 'In den Warenkorb' }).click();
  const basket = page.locator('qd-basketbutton .qd-button');
  await expect(basket).toHaveCSS('background-color', 'rgb(155, 28, 44)');
  await expectAccessible(page);

  await basket.click();
  await page.getByRole('checkbox', { name: /AGB/ }).check();
  await next.click();
  await expectStep(page, 'Kundendaten');
  await expect(next).toHaveText('Avanti');
  for (const [name, value] of Object.entries(guestWithPhone)) {
    await page.getByRole('textbox', { name }).fill(value);
  }
  await next.click();
  await chooseMethod(page, cash);
  await expectAccessible(page);
  await payButton(page).click();
  await expectThanks(page);

  const [payment] = await platform.requests('checkout/MakeCashPayment');
  // The browser sends its page's origin, without the trailing slash of the shop address.
  expect(payment.headers['origin']).toBe(new URL(shop).origin);
  expect(await platform.orders()).toMatchObject([{ done: 'Authorised' }]);
});
