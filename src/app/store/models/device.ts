import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { NumberedDataModel } from './bases';

/** A kind of device. If it is blocked, its guests are told that it is not supported. */
export class BlackWhiteListDeviceDataModel extends NumberedDataModel {
  manufacturer!: string;
  model!: string;
  platform!: 'android' | 'ios' | 'browser' | 'windows' | 'osx' | 'linux';
  version_device!: string;
  blocked!: boolean;
  deleted!: boolean;
}

export const deviceRows: ContentRow[] = [
  {
    type: ContentType.BlackWhiteList,
    endpoint: 'blackwhitelist/GetNewBlackWhiteListDevices',
    list: 'devices',
    model: BlackWhiteListDeviceDataModel,
    isUnseen: true,
    synced: 'always',
  },
];
