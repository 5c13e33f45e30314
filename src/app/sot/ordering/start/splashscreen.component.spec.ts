/*
 * Checks the idle refresh of the splash screen against a test kiosk, and the label of the spinner.
 * The product's price, 8.9 before and 9.9 after, shows whether a refresh took place.
 */
import { TestBed } from '@angular/core/testing';
import { kioskProduct, TestKiosk } from '../../../../testing/test-kiosk';
import { ContentType } from '../../../core/enumerations';
import { OverlaySpinnerComponent } from '../../../shell/page/overlay-spinner.service';
import { SplashscreenComponent } from './splashscreen.component';

it('takes over changed products after ten idle seconds, and tries again after a failure', async () => {
  const kiosk = new TestKiosk();
  kiosk.stock([kioskProduct(1, 'Burger', 8.9)]);
  const sot = await kiosk.start();
  const price = () => kiosk.product(1).price;
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  Element.prototype.scrollTo ??= () => undefined;

  kiosk.put(ContentType.sub_Product, [kioskProduct(1, 'Burger', 9.9)]);
  await kiosk.wait(600);
  const left = TestBed.createComponent(SplashscreenComponent);
  // Nine seconds are one short of the limit. The price must still be old five seconds after the
  // screen is gone, which proves that its timer was cancelled.
  await kiosk.wait(9);
  left.destroy();
  await kiosk.wait(5);
  expect(price()).toBe(8.9);

  vi.spyOn(sot, 'refreshProductData').mockRejectedValueOnce(new Error('unreadable'));
  TestBed.createComponent(SplashscreenComponent);
  await kiosk.wait(15);
  expect(price()).toBe(8.9);
  expect(document.querySelector('overlayspinner')).toBeNull();
  // The failed attempt at 10 seconds starts a second wait that ends at 20; this brings the clock
  // to 21.
  await kiosk.wait(6);
  expect(price()).toBe(9.9);
});

it('names its spinner without a text of the location', async () => {
  const kiosk = new TestKiosk();
  await kiosk.start();
  expect(kiosk.draw(OverlaySpinnerComponent).texts('[aria-label="Bitte warten"]')).toHaveLength(1);
});
