import { Service } from '@angular/core';

/** What the guest typed to register or to sign in. */
export interface RegistrationUserViewModel {
  userName: string;
  password: string;
}

interface SharedData {
  registerationUserViewModel: RegistrationUserViewModel;
  returnUrl: string;
}

/** Hands values from one step of the registration to the next. Only in memory: one is a password. */
@Service()
export class ShareDataService {
  private data: Partial<SharedData> = {};

  setSharedDataByKey<Key extends keyof SharedData>(key: Key, value: SharedData[Key]): void {
    this.data[key] = value;
  }

  getSharedDateByKey<Key extends keyof SharedData>(key: Key): SharedData[Key] | undefined {
    return this.data[key];
  }

  resetSharedData(): void {
    this.data = {};
  }
}
