/*
 * Runs the browser tests in e2e in parallel at a phone-sized viewport with German locale and
 * Berlin time, but on a single worker when hasOneHost is set.
 */
import { defineConfig } from '@playwright/test';
import { hasOneHost } from './e2e/fixtures/hosts.ts';
import { chromiumPath } from './tools/browser.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  workers: hasOneHost ? 1 : '75%',
  forbidOnly: !!process.env['CI'],
  reporter: 'list',
  timeout: 120_000,
  expect: { timeout: 20_000 },
  use: {
    actionTimeout: 20_000,
    locale: 'de-DE',
    timezoneId: 'Europe/Berlin',
    viewport: { width: 390, height: 844 },
    launchOptions: { executablePath: await chromiumPath() },
  },
});
