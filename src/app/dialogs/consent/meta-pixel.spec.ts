import { AppIdentity } from '../../../settings/company';
import { MetaPixelService } from './meta-pixel.service';

const scripts = () => document.querySelectorAll('script[src*="fbevents"]').length;

it('runs once, and only in builds that have a pixel', () => {
  const pixel = new MetaPixelService();
  pixel.load();
  expect(scripts()).toBe(0);

  AppIdentity.meta_pixel = '4711';
  pixel.load();
  pixel.load();
  AppIdentity.meta_pixel = '';
  expect(scripts()).toBe(1);

  document.cookie = '_fbp=fb.1';
  pixel.remove();
  expect(document.cookie).not.toContain('_fbp');
  expect(window.fbq!.queue).toEqual([
    ['init', '4711'],
    ['track', 'PageView'],
    ['consent', 'revoke'],
  ]);
});
