import { inject, Service } from '@angular/core';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';

const hive = 0;
const key = 'maxConfirmedAge';

/** The highest age that was confirmed on this device, by any guest. */
@Service()
export class AgeCheck {
  private readonly log = inject(CoreLogService);
  private readonly environment = inject(CoreCOMService).environment;
  private confirmedAge?: number;

  async HasAgeConfirm(age: number): Promise<boolean> {
    return age <= 0 || (this.confirmedAge ??= await this.read()) >= age;
  }

  SaveAgeConfirm(age: number): Promise<void> {
    this.confirmedAge = age;
    return this.environment.valueStorage.set(hive, key, age);
  }

  /** An age that cannot be read counts as not confirmed. */
  private async read(): Promise<number> {
    try {
      return (await this.environment.valueStorage.get<number>(hive, key)) ?? 0;
    } catch (error) {
      this.log.error('WebshopService.HasAgeConfirm', 'valueStorage.get maxConfirmedAge', error);
      return 0;
    }
  }
}
