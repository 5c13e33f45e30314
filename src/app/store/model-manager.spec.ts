/*
 * Checks ModelManager through its public methods alone, on records of ValueStorageModel. Each test
 * opens its own manager, fills it with local `set` calls or a synced `Reply`, then reads back
 * copies, the text form or the save and sync flags.
 */
import type { CoreLogService } from '../core/log/core-log.service';
import { SyncListResponseBase, ValueStorageModel } from './data-model-base';
import { ModelManager, writeGuard } from './model-manager';

class Reply extends SyncListResponseBase<ValueStorageModel> {
  constructor(
    override request_at_ymd: number,
    override request_at_hms: number,
    readonly models: ValueStorageModel[],
  ) {
    super();
  }

  /**
   * The records are passed in as finished instances, so there is nothing to convert.
   */
  DeserializeType(): void {}
}

/**
 * `error` is the one log method the manager calls, also just before it throws.
 */
const open = () =>
  new ModelManager(ValueStorageModel, { error: vi.fn() } as unknown as CoreLogService);
const record = (key: string, value?: unknown) => new ValueStorageModel(key, value);

it('writes whole numbers first and rising, and no member with a leading underscore', () => {
  const manager = open();
  // The escaped text also contains `"_`, so the slower filtering runs; it drops `_cache` by name
  // and must leave the text alone.
  ['10', '9', 'b', 'a'].forEach((key) => manager.set(record(key, { _cache: 1, text: '"_x":1' })));
  const text = manager.serialize();
  expect(text.match(/"key":"\w+"/g)).toEqual(['"key":"9"', '"key":"10"', '"key":"b"', '"key":"a"']);
  const again = open();
  again.deserialize(text);
  expect(again.get('9')?.value).toEqual({ text: '"_x":1' });
  expect(again.getAll()).toHaveLength(4);
});

it('refuses a reply that is a second older than what it holds', () => {
  const manager = open();
  manager.extendWithSyncData(new Reply(20240115, 101500, [record('a', 1)]));
  // An equal time is accepted; 20240115101459 is below 20240115101500 and fails before any record
  // is merged, so 2 stays.
  manager.extendWithSyncData(new Reply(20240115, 101500, [record('a', 2)]));
  expect(() => manager.extendWithSyncData(new Reply(20240115, 101459, [record('a', 3)]))).toThrow(
    'extendWithSyncData SyncDataModel is older then local data',
  );
  expect(manager.get('a')).toMatchObject({ value: 2, DM_iPE: 0 });
});

it('still needs to be saved for what changed while it was being written', () => {
  const manager = open();
  manager.set(record('a'));
  const { changes } = manager;
  manager.set(record('b'));
  // One change is marked as saved while the count is at 2, so a save is still due.
  manager.markSaved(writeGuard, changes);
  expect(manager.needSave()).toBe(true);
  expect(() => manager.markSaved(1)).toThrow('key is wrong');
  manager.markSaved(writeGuard);
  expect(manager.needSave()).toBe(false);
});

it('extends a stored record as a change of this device', () => {
  const manager = open();
  manager.extendWithSyncData(new Reply(20240115, 0, [record('a', { city: 'Konstanz', zip: '' })]));
  expect(manager.hasUnsynced()).toBe(false);
  // The merge keeps `city`, replaces `zip` and sets `DM_iPE` to 1.
  manager.extendOverKey('a', { value: { zip: '78462' } });
  expect(manager.getUnsynced()).toMatchObject([{ value: { city: 'Konstanz', zip: '78462' } }]);
  expect(() => manager.extendOverKey('b', {})).toThrow('model for extend not found');
});
