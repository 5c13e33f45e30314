import { Service } from '@angular/core';

/** The introduction sets one of these. Nothing reads them yet. */
@Service()
export class GlobalVariables {
  isOnBoardingActive = false;
  onBoardingRepeatation = 0;
  isCustomerLocationActive = true;
  locationPath = ['/reservation'];
  isLogin = false;
}
