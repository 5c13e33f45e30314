/*
 * Runs the email, password and rating validators directly on a table of values, without a template
 * or a form around them.
 */
import { FormControl } from '@angular/forms';
import { EmailValidator, PasswordValidator, RateValidator } from './validators';

/**
 * Plain `new` is enough, because these three inject nothing and have no inputs.
 */
const validators = {
  email: new EmailValidator(),
  password: new PasswordValidator(),
  rating: new RateValidator(),
};

// `as const` keeps the rule names as literal types, so that they can index `validators`. Missing
// values differ by rule: null passes for email and password but fails for rating.
it.each([
  ['email', null, true],
  ['email', '', false],
  ['email', 'lena@brivola.de', true],
  ['email', 'lena.roth@mail.brivola.restaurant', true],
  ['email', '"lena roth"@brivola.de', true],
  ['email', 'lena@[127.0.0.1]', true],
  ['email', 'lena@brivola', false],
  ['email', 'lena@brivola.d', false],
  ['email', '.lena@brivola.de', false],
  ['email', 'lena..roth@brivola.de', false],
  ['email', 'lena roth@brivola.de', false],
  ['email', 'lena@brivola.de ', false],
  ['password', null, true],
  ['password', 'abcdefg1', true],
  ['password', 'abcdefgh', false],
  ['password', '12345678', false],
  ['password', '1234567,', false],
  ['password', 'abc1', false],
  ['rating', null, false],
  ['rating', 0, false],
  ['rating', 1, true],
] as const)('%s %j is valid: %s', (rule, value, valid) => {
  expect(validators[rule].validate(new FormControl(value)) === null).toBe(valid);
});
