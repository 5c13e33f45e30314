import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { LikeService } from '../../store/user/like.service';
import { loadedRecord } from '../../store/user/loaded-record';

@Service()
export class RegistrationDataService {
  private readonly log = inject(CoreLogService);
  private readonly server = inject(ObjObsInjectHelper).quendoServer;
  private readonly likeService = inject(LikeService);

  /** Done when the backend has the name, and the customer likes these locations and no others. */
  async setUserInfo(firstName: string, locationIds: readonly number[]): Promise<void> {
    // The name comes last: it is what makes the account count as registered at the next start.
    await this.likeOnly(locationIds);
    const { User, Auth } = this.server;
    await User.SaveUserInfo({ ...(await loadedRecord(User)), fname: firstName });
    await Auth.ReadUserNameFromUser();
  }

  private async likeOnly(wanted: readonly number[]): Promise<void> {
    const liked = await logFailure(
      this.log,
      'RegistrationDataService.setUserInfo',
      '_likeService.GetContentIDForActiveLikes',
      this.likeService.GetContentIDForActiveLikes(ContentType.Location),
    );
    const setLike = (like: boolean) => (id: number) =>
      this.likeService.SetLike(like, ContentType.Location, id);
    await Promise.all([
      ...liked.filter((id) => !wanted.includes(id)).map(setLike(false)),
      ...wanted.filter((id) => !liked.includes(id)).map(setLike(true)),
    ]);
  }
}
