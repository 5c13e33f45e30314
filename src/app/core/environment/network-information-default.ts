/*
 * Turns the browser's online flag and the connection type it reports into one `NetworkState`,
 * worked out anew on each read.
 */
import type { CoreLogService } from '../log/core-log.service';

/**
 * The values count up from 0 and serve as positions in `connectionTypes`; a new state needs its
 * name at the same position there.
 */
export enum NetworkState {
  None,
  Ethernet,
  Wifi,
  Cell,
  Cell_2G,
  Cell_3G,
  Cell_4G,
  Unknown,
}

/** As devices name them, in the order of `NetworkState`. */
const connectionTypes = ['none', 'ethernet', 'wifi', 'cellular', '2g', '3g', '4g', 'unknown'];

export class NetworkInformationDefault {
  constructor(private readonly log: CoreLogService) {}

  get isOnline(): boolean {
    return navigator.onLine;
  }

  get state(): NetworkState {
    if (!this.isOnline) {
      return NetworkState.None;
    }
    const tag = 'NetworkInformationDefault.state';
    const { connection } = navigator as { connection?: { type: string } };
    if (!connection) {
      this.log.error(tag, 'state read Faild', 'no connection information');
      return NetworkState.None;
    }
    if (!connectionTypes.includes(connection.type)) {
      this.log.error(tag, 'unsupported connectionType', connection.type);
      return NetworkState.Unknown;
    }
    // The position is the state: "wifi" stands at 2, which is `Wifi`. The check above keeps out
    // the -1 of an unknown name.
    return connectionTypes.indexOf(connection.type);
  }
}
