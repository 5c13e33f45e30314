export class NetworkInformationDefault {
  get isOnline(): boolean {
    return navigator.onLine;
  }
}
