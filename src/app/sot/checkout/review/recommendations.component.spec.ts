/*
 * Checks how the recommendations turn by timer and by hand, with seven products that make three
 * pages: ABC, DEF and G.
 */
import { inputBinding } from '@angular/core';
import { kioskProduct, TestKiosk } from '../../../../testing/test-kiosk';
import { RecommendationsComponent } from './recommendations.component';

it('turns its pages every five seconds, counted from the last touch', async () => {
  const kiosk = new TestKiosk();
  kiosk.stock([...'ABCDEFG'].map((label, index) => kioskProduct(index + 1, label, 2)));
  await kiosk.open();
  const products = [1, 2, 3, 4, 5, 6, 7].map((id) => kiosk.product(id));
  const { texts, touch } = kiosk.draw(RecommendationsComponent, {
    bindings: [inputBinding('recommendations', () => products)],
  });
  const shownAfter = async (seconds: number) => {
    await kiosk.wait(seconds);
    return texts('h3').join('');
  };

  expect(await shownAfter(4)).toBe('ABC');
  touch('Nächste');
  // The touch at 4 s restarted the count, so DEF still stands 4.9 s later and G follows after 0.2
  // s more.
  expect(await shownAfter(4.9)).toBe('DEF');
  expect(await shownAfter(0.2)).toBe('G');
  expect(await shownAfter(5)).toBe('ABC');
});
