/*
 * Checks how CheckoutPaymentModel reads its packed texts and which replies it rejects.
 */
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { CheckoutPaymentModel } from './checkout-models';

/**
 * Sets the raw members without calling DeserializeType, so a case sees its effect only by calling
 * it.
 */
const answer = (members: Partial<CheckoutPaymentModel>) =>
  Object.assign(new CheckoutPaymentModel(), members);

// Without a "|" the version is 0 and the whole text remains, because indexOf gives -1 and the
// slice starts at 0.
it.each([
  ['version=1|1§A|Pizza§x§12~10', 1, '1§A|Pizza§x§12~10'],
  ['version=1', 0, 'version=1'],
  ['other=1|rest', 0, 'rest'],
  [null, 0, ''],
])('the bonus text %s', (bonuspoints, BonuspointsVersion, BonuspointsForParsing) => {
  expect(answer({ bonuspoints })).toMatchObject({ BonuspointsVersion, BonuspointsForParsing });
});

// An empty address before the first "|" falls back to the configured service.
it.each([
  ['https://bon.example|AB12|0937', 'https://bon.example/AB12?pin=0937'],
  ['|AB12|0937', `${AppEnvironmentConfig.ReceiptServiceURI}/AB12?pin=0937`],
  ['', null],
  [null, null],
])('the link to the receipt %s', (ravelo, link) => {
  expect(answer({ ravelo }).RaveloUrlWithPin).toBe(link);
});

it('needs an outcome, and does without extras that are no texts', () => {
  expect(() => answer({}).DeserializeType()).toThrow();
  // The numeric action_json is set to null first, so it cannot stand in for the missing outcome.
  expect(() => answer({ done: 7, action_json: 7 } as never).DeserializeType()).toThrow();
  const paid = answer({ done: 'Authorised', bonuspoints: 7, ravelo: 7 } as never);
  paid.DeserializeType();
  expect(paid).toMatchObject({ BonuspointsForParsing: '', RaveloUrlWithPin: null });
});
