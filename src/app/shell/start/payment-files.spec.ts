/*
 * Runs addPaymentFiles under four settings and reads from the real document which files were
 * attached. Each case overwrites the shared AppEnvironmentConfig, starts the function, finds
 * nothing attached yet, and then navigates so that the wait for the first screen can end. The
 * settings and the document outlive a case, so both are put back afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { common } from '../../../settings/common';
import { ProductType } from '../../core/enumerations';
import { addPaymentFiles } from './payment-files';

const files = (host: string) => ({
  style: { href: `${host}form.css`, integrity: 'sha384-a', crossorigin: 'anonymous' },
  script: { src: `${host}form.js`, integrity: 'sha384-b', crossorigin: 'anonymous' },
  google_script: { src: `${host}wallet.js` },
});
const live = 'https://live.example/';
const test = 'https://test.example/';
/**
 * A shallow copy is enough to restore from, because the cases replace checkout as a whole and
 * never change it inside.
 */
const settings = { ...AppEnvironmentConfig };

afterEach(() => Object.assign(AppEnvironmentConfig, settings));

it.each([
  ['live', { adyen: files(live) }, ProductType.webshop, live],
  ['test', { adyen: files(live), in_test_mode: true }, ProductType.app, test],
  ['none without payments', {}, ProductType.webshop, undefined],
  ['none in the digital menu', { adyen: files(live) }, ProductType.plavo, undefined],
])('payment files behind the first screen: %s', async (_, checkout, producttype, host) => {
  const before = { ...common.checkout, adyen_test: files(test) };
  Object.assign(AppEnvironmentConfig, { producttype, checkout: { ...before, ...checkout } });
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const added = () => [...document.querySelectorAll<HTMLElement>('[integrity]')];
  const adding = TestBed.runInInjectionContext(addPaymentFiles);
  // By now the function has run up to its first await, so files added too early would show here.
  expect(added()).toEqual([]);

  await TestBed.inject(Router).navigateByUrl('/');
  await adding;

  const attributes = added().map((file) => [file.getAttribute('href') ?? file.getAttribute('src')]);
  expect(attributes.flat()).toEqual(host ? [`${host}form.css`, `${host}form.js`] : []);
  // Elements left behind would fail the next case at its check for an empty document.
  added().forEach((file) => file.remove());
});
