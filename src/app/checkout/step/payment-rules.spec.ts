/*
 * Tables of cases pin down how VAT lines are lettered and which addresses may open as a payment
 * page or run as a script.
 */
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { isPaymentScriptAddress, isSecurePaymentAddress, vatLinesOf } from './payment-rules';

/**
 * The copy is shallow, which is enough because the tests replace whole lists and do not change
 * them in place.
 */
const settings = { ...AppEnvironmentConfig };
afterEach(() => Object.assign(AppEnvironmentConfig, settings));

it.each([
  [{ 19: 1.46 }, ['19']],
  [{ 0: 0 }, []],
  [{ 19: 1.46, 7: 1.24, 0: 0 }, ['A19', 'B7']],
  [{ 19: 0, 7: 1.24 }, ['B7']],
])('VAT lines of %o', (taxes, lines) => {
  // Object.entries lists integer keys in ascending order, so the reversal puts the highest rate
  // first: 19, 7, 0 take A, B, C, and the untaxed C is dropped.
  const stats = Object.entries(taxes)
    .map(([percent, vat]) => ({ percent: Number(percent), assessedAmount: 10, vat }))
    .reverse();
  expect(vatLinesOf(stats).map(({ letter, percent }) => letter + percent)).toEqual(lines);
});

it.each([
  ['https://pay.example/a.js', true, true],
  ['http://pay.example/a.js', false, false],
  ['https://pay.example.evil.example/a.js', true, false],
  ['https://pay.example@evil.example/a.js', true, false],
  ['http://localhost:8000/a.js', true, true],
  ['http://localhost:8001/a.js', false, false],
  ['javascript:alert(1)', false, false],
  ['/a.js', false, false],
  [undefined, false, false],
])('%s opens: %s, runs: %s', (address, opens, runs) => {
  Object.assign(AppEnvironmentConfig, {
    PaymentPageHosts: ['pay.example', 'localhost:8000'],
    PlainPaymentOrigins: ['http://localhost:8000'],
  });
  expect([isSecurePaymentAddress(address), isPaymentScriptAddress(address)]).toEqual([opens, runs]);
});
