import { TestBed } from '@angular/core/testing';
import { DemoShop } from '../../../testing/demo-shop';
import { WebShopMode } from '../../core/enumerations';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { WebshopComponent } from './webshop.component';

it('counts a line up to 99 pieces, and takes it out with its last one', async () => {
  const shop = new DemoShop();
  const getSVG = async () => document.createElement('svg');
  TestBed.configureTestingModule({
    providers: [
      { provide: IconCacheService, useValue: { getSVG } },
      { provide: RouterHelperService, useValue: {} },
    ],
  });
  await shop.open();
  const order = await shop.choose(WebShopMode.TakeAway);
  await order.addItemToShippingCart(101, 3);
  await order.addItemToShippingCart(101, 1, { count: 60 });
  await order.addItemToShippingCart(101, 1, { count: 50 });

  const screen = TestBed.createComponent(WebshopComponent);
  const element: HTMLElement = screen.nativeElement;
  const lines = () => [...element.querySelectorAll('li')];
  const texts = () =>
    lines().map((line) =>
      [...line.querySelectorAll('h3, [aria-live], .sum')]
        .map(({ textContent }) => textContent!.replace(/\s/g, ' '))
        .join(' '),
    );
  const [less, more] = ['Weniger', 'Mehr'].map((name) => (line: number) => {
    const selector = `button[aria-label="${name}"]`;
    return lines()[line].querySelector<HTMLButtonElement>(selector)!;
  });
  const tap = async (button: HTMLButtonElement) => {
    button.click();
    await screen.whenStable();
  };
  await screen.whenStable();
  expect(texts()).toEqual(['Wein 1 5,00 €', 'Pizza 99 940,50 €']);
  expect([more(0).disabled, more(1).disabled]).toEqual([false, true]);
  await tap(less(1));
  expect(more(1).disabled).toBe(false);
  await tap(less(0));
  expect(texts()).toEqual(['Pizza 98 931,00 €']);
  await shop.close();
});
