/*
 * Checks which payment files reach the document, when they do so, and when a load is started anew.
 * The load's promise lives in a module variable that outlasts a single test, so the clean-up has
 * to reset it through the script's error handler. The tests end a load themselves by dispatching
 * its event.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { common } from '../../../settings/common';
import { addPaymentFiles, loadPaymentFiles } from './payment-files';

const files = (host: string) => ({
  style: { href: `${host}form.css`, integrity: 'sha384-a', crossorigin: 'anonymous' },
  script: { src: `${host}form.js`, integrity: 'sha384-b', crossorigin: 'anonymous' },
  google_script: { src: `${host}wallet.js` },
});
const live = 'https://live.example/';
const test = 'https://test.example/';
const settings = { ...AppEnvironmentConfig };
const added = () => [...document.querySelectorAll<HTMLElement>('[integrity]')];
/**
 * The last match is the script in the body, which carries the load and error handlers.
 */
const endLoading = (event: 'load' | 'error') => added().at(-1)?.dispatchEvent(new Event(event));

afterEach(() => {
  // Has to come before the files are removed, since the script is looked up in the document. Its
  // handler clears the kept promise even after a successful load.
  endLoading('error');
  added().forEach((file) => file.remove());
  Object.assign(AppEnvironmentConfig, settings);
});

it.each([
  ['live', { adyen: files(live) }, live],
  ['test', { adyen: files(live), in_test_mode: true }, test],
  ['none without payments', {}, undefined],
])('payment files behind the first screen: %s', async (_, checkout, host) => {
  // The test files are there in each case, so choosing the wrong set would show in the addresses.
  const before = { ...common.checkout, adyen_test: files(test) };
  Object.assign(AppEnvironmentConfig, { checkout: { ...before, ...checkout } });
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const adding = TestBed.runInInjectionContext(addPaymentFiles);
  expect(added()).toEqual([]);

  await TestBed.inject(Router).navigateByUrl('/');
  await adding;

  const attributes = added().map((file) => [file.getAttribute('href') ?? file.getAttribute('src')]);
  expect(attributes.flat()).toEqual(host ? [`${host}form.css`, `${host}form.js`] : []);
});

it('loads the payment form once, but again after a failure', async () => {
  const failing = loadPaymentFiles();
  endLoading('error');
  expect(await failing).toBe(false);
  const loading = loadPaymentFiles();
  endLoading('load');
  expect(await loading).toBe(true);
  // The same promise object, not just an equal result: no second load was started.
  expect(loadPaymentFiles()).toBe(loading);
});
