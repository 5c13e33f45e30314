import type { ClientInfo } from './client-info';
import type { ValueStorageFacility } from './value-storage-facility';

/** What the app reaches of the phone or the browser. */
export class ComEnvironment {
  readonly client!: ClientInfo;
  readonly valueStorage!: ValueStorageFacility;
  readonly networkInformation!: { readonly isOnline: boolean };
  readonly firebaseCloudMessaging!: { getToken(): Promise<string> };
}
