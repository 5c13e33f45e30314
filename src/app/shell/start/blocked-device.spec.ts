/*
 * Holds a phone against a list record: each row changes a few fields of a pair that matches and
 * states whether the record still blocks the phone.
 */
import { isBlockedBy } from './blocked-device';

/**
 * Type 1 picks 'android' from the platform names. The record differs from this phone only in
 * letter case and in '11.0' for '11', which must still match.
 */
const phone = { type: 1, manufacturer: 'Fairphone', model: 'FP4', version: '11' };
const listed = {
  manufacturer: 'fairphone',
  model: 'fp4',
  platform: 'android',
  version_device: '11.0',
  blocked: true,
  deleted: false,
};

it.each([
  ['the version of the record', {}, {}, true],
  ['an older version', { version: '10' }, {}, true],
  ['a newer version', { version: '12.1' }, {}, false],
  ['a version without a number', { version: '' }, {}, false],
  ['a record without a number', {}, { version_device: 'all' }, false],
  ['a record without a version', {}, { version_device: undefined }, false],
  ['another platform', { type: 2 }, {}, false],
  ['another model', { model: 'FP5' }, {}, false],
  ['a deleted record', {}, { deleted: true }, false],
  ['a record that does not block', {}, { blocked: false }, false],
])('blocked devices: %s', (_, device, record, isBlocked) => {
  const isBlockedDevice = isBlockedBy({ ...phone, ...device });
  expect(isBlockedDevice({ ...listed, ...record } as never)).toBe(isBlocked);
});
