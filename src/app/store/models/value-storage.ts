/*
 * Gives two content types the same row settings, so both stores hold `ValueStorageModel` records
 * and differ only by their type.
 */
import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { ValueStorageModel } from '../data-model-base';

const ownValues = { endpoint: '', list: '', model: ValueStorageModel, isUnseen: true };

export const valueStorageRows: ContentRow[] = [
  { type: ContentType.Local_ValueStorage, ...ownValues },
  { type: ContentType.Server_ValueStorage, ...ownValues },
];
