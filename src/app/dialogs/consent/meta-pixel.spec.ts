/*
 * Tests MetaPixelService by counting its script elements and reading the queue of window.fbq. The
 * router is replaced by a subject, so that each test decides when a navigation event happens.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { AppIdentity } from '../../../settings/company';
import { MetaPixelService } from './meta-pixel.service';

const events = new Subject<void>();
const scripts = () => document.querySelectorAll('script[src*="fbevents"]').length;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [{ provide: Router, useValue: { events } }] });
});

// The id, window.fbq, the script elements and the address outlive a test, so each is reset here.
afterEach(() => {
  AppIdentity.meta_pixel = '';
  window.fbq = undefined;
  document.querySelectorAll('script[src*="fbevents"]').forEach((script) => script.remove());
  history.replaceState(null, '', '/');
});

it('runs once, and only in builds that have a pixel', () => {
  const pixel = TestBed.inject(MetaPixelService);
  // The id is still empty, so nothing may be loaded.
  pixel.load();
  expect(scripts()).toBe(0);

  AppIdentity.meta_pixel = '4711';
  pixel.load();
  pixel.load();
  expect(scripts()).toBe(1);

  document.cookie = '_fbp=fb.1';
  pixel.remove();
  expect(document.cookie).not.toContain('_fbp');
  const untilWithdrawal = [
    ['init', '4711'],
    ['track', 'PageView'],
    ['consent', 'revoke'],
  ];
  // The commands can be read here because they stay queued until a script sets callMethod.
  expect(window.fbq!.queue).toEqual(untilWithdrawal);
  // A stored yes changes nothing after the withdrawal; only the call without an argument grants
  // again.
  pixel.load(true);
  expect(window.fbq!.queue).toEqual(untilWithdrawal);
  pixel.load();
  expect(window.fbq!.queue).toEqual([...untilWithdrawal, ['consent', 'grant']]);
});

it('waits until the address no longer holds the key of a basket', () => {
  AppIdentity.meta_pixel = '4711';
  const pixel = TestBed.inject(MetaPixelService);
  history.replaceState(null, '', '/?token=T1&hash=H1');
  pixel.load();
  // This event comes while the basket is still in the address, so it must not start the pixel.
  events.next();
  expect(scripts()).toBe(0);
  history.replaceState(null, '', '/');
  events.next();
  expect(scripts()).toBe(1);
});
