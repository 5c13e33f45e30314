// Saves a picture of a screen once it has settled, with the question about cookies answered:
//   npm run look -- ADDRESS [WIDTHxHEIGHT] [FILE]
// An address without host is taken on the local platform, which has to run.
import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { chromium } from '@playwright/test';
import { chromiumPath } from './browser.ts';

const [address, size = '390x844', file] = process.argv.slice(2);
if (!address) {
  console.error('npm run look -- ADDRESS [WIDTHxHEIGHT] [FILE]');
  process.exit(1);
}
const [width, height] = size.split('x').map(Number);
const url = new URL(address, 'http://localhost:8000/');
const target =
  file ??
  `pictures/${(url.pathname + url.hash).replace(/\W+/g, '-').replace(/^-|-$/g, '')}-${width}.png`;

const browser = await chromium.launch({ executablePath: await chromiumPath() });
const page = await browser.newPage({ viewport: { width, height }, locale: 'de-DE' });
page.on('console', (message) => {
  if (message.type() === 'error') {
    console.error(message.text());
  }
});
page.on('pageerror', (error) => console.error(error));
await page.goto(url.href, { waitUntil: 'networkidle' });
const accept = page.getByRole('button', { name: /^(Annehmen|Accept)$/ });
if (await accept.isVisible()) {
  await accept.click();
  await page.waitForLoadState('networkidle');
}
await page.waitForTimeout(300);
mkdirSync(dirname(target), { recursive: true });
await page.screenshot({ path: target });
await browser.close();
console.log(target);
