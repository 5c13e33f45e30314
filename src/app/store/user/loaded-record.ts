import type { QuendoServerUser } from '../../server/quendo-server-user';
import type { UserInfo } from '../../server/user-info';

/** The customer record, for callers that cannot go on without it. */
export async function loadedRecord(user: QuendoServerUser, force = false): Promise<UserInfo> {
  const record = await user.GetUserInfo(force);
  if (!record) {
    throw new Error('no customer record');
  }
  return record;
}
