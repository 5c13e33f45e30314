import { ClientInfo } from '../../core/environment/client-info';
import { CoreUtils } from '../../core/utilities/core-utils';
import { BlackWhiteListDeviceDataModel } from '../../store/models/device';

/** By client type, as the list of blocked devices spells them. */
const platformNames = ['browser', 'android', 'ios', 'windows', 'osx', 'linux'];

type Client = Pick<ClientInfo, 'type' | 'manufacturer' | 'model' | 'version'>;

/** A record blocks a model's versions up to and including its own. */
export function isBlockedBy(
  client: Client,
): (record: Omit<BlackWhiteListDeviceDataModel, 'change_at'>) => boolean {
  const isSame = (listed: string | undefined, own: string) =>
    listed?.toLowerCase() === own.toLowerCase();
  const version = CoreUtils.GetNumberFromVersion(client.version, 10000);
  return (record) =>
    record.blocked &&
    !record.deleted &&
    isSame(record.manufacturer, client.manufacturer) &&
    isSame(record.model, client.model) &&
    isSame(record.platform, platformNames[client.type]) &&
    CoreUtils.GetNumberFromVersion(record.version_device ?? '', -10000) >= version;
}
