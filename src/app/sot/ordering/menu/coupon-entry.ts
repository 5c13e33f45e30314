import { SOTService } from '../../service/sot.service';

/**
 * Asks for a coupon's code until its product has been shown or the guest gives up. It outlives the
 * menu, but not the order.
 */
export function enterCoupon(sot: SOTService, backToMenu: () => void): void {
  const answer = (again: boolean) => (again ? enterCoupon(sot, backToMenu) : backToMenu());
  const conclude = sot.whileThisOrder((result: string) => {
    if (result === 'code_not_valid') {
      void sot.OpenCouponCouldNotBeReadDialog(answer);
    } else if (result === 'product_not_available') {
      void sot.openCouponArticleNotAvailable(answer);
    } else {
      backToMenu();
    }
  });
  void sot.OpenManualCouponInput().then(
    sot.whileThisOrder((code: string | null | undefined) => {
      if (!code) {
        backToMenu();
      } else if (code !== 'cancel') {
        void sot.openCouponProduct(code).then(conclude);
      }
    }),
  );
}
