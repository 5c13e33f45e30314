import { Service } from '@angular/core';

/** Flags shared by the introduction and the sign-in page. */
@Service()
export class GlobalVariables {
  isOnBoardingActive = false;
  onBoardingRepeatation = 0;
  isCustomerLocationActive = true;
  locationPath = ['/reservation'];
  isLogin = false;
}
