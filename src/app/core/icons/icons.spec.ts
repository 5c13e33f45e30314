/*
 * Tests the icon cache and the directive that draws its icons, with HttpService replaced by one
 * mocked Request. The mock answers with a drawing that carries the file name as its text, so a
 * test can tell from the text which icon it got. Single tests put a failing, useless or held reply
 * in front of that default to check repetition and order of arrival.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { HttpService } from '../http/http.service';
import { CoreLogService } from '../log/core-log.service';
import { IconCacheService } from './icon-cache.service';
import { InlineSVGDirective } from './inline-svg.directive';

/**
 * The XML declaration and the onload attribute are there for the cleaning test, which expects both
 * to be gone.
 */
const drawn = async ({ baseURI }: { baseURI: string }) => ({
  ok: true,
  body: `<?xml version="1.0"?><svg onload="x()"><title>${baseURI.split('/').pop()}</title></svg>`,
});
const Request = vi.fn();

beforeEach(() => {
  Request.mockReset().mockImplementation(drawn);
  TestBed.configureTestingModule({ providers: [{ provide: HttpService, useValue: { Request } }] });
});

it.each([
  ['close.svg', 'https://www.brivola.de/shop/assets/core/svg/close.svg'],
  ['sot/close.svg', 'https://www.brivola.de/shop/assets/core/svg/sot/close.svg'],
  ['HTTPS://cdn.brivola.de/a.svg', 'https://cdn.brivola.de/a.svg'],
])('finds the icon %s beside the page', (icon, address) => {
  // The address of the page is replaced by one in a subfolder, which shows that icons are looked
  // up beside the page and not at the root of the host. A full address, as in the third row,
  // ignores the page, and its scheme comes out in lower case.
  const page = vi.spyOn(document, 'baseURI', 'get');
  page.mockReturnValue('https://www.brivola.de/shop/');
  expect(TestBed.inject(IconCacheService).getAbsoluteUrl(icon)).toBe(address);
  page.mockRestore();
});

it('fetches an icon once and gives everybody a copy', async () => {
  const icons = TestBed.inject(IconCacheService);
  // The second call comes before the first reply and joins its load; the third is served from the
  // stored master. One request therefore yields three separate elements.
  const [first, second] = await Promise.all([icons.getSVG('a.svg'), icons.getSVG('a.svg')]);
  const third = await icons.getSVG('a.svg');
  expect(Request).toHaveBeenCalledOnce();
  expect(new Set([first, second, third]).size).toBe(3);
  expect(third.textContent).toBe('a.svg');
});

it('cleans an icon from elsewhere', async () => {
  const icon = await TestBed.inject(IconCacheService).getSVG('https://cdn.brivola.de/a.svg');
  expect(icon.outerHTML).toBe('<svg><title>a.svg</title></svg>');
});

it('asks again for an icon that did not arrive', async () => {
  const icons = TestBed.inject(IconCacheService);
  // A page delivered with ok in place of the icon. It must not be stored, so the second call
  // reaches the default reply.
  Request.mockResolvedValueOnce({ ok: true, body: '<!doctype html><p>Not here</p>' });
  await expect(icons.getSVG('a.svg')).rejects.toThrow('No SVG found in loaded contents');
  await expect(icons.getSVG('a.svg')).resolves.toBeInstanceOf(SVGElement);
});

it('draws an icon that did not arrive with the next connection', async () => {
  @Component({ imports: [InlineSVGDirective], template: `<span inlineSVG="late.svg"></span>` })
  class Host {}
  const log = vi.spyOn(TestBed.inject(CoreLogService), 'error').mockImplementation(() => undefined);
  Request.mockRejectedValueOnce(new Error('Failed to fetch'));
  const host: HTMLElement = TestBed.createComponent(Host).nativeElement;
  TestBed.tick();
  // The directive logs the failure just before it registers for the next connection, so once the
  // log is called the online event can no longer come too early.
  await vi.waitFor(() => expect(log).toHaveBeenCalled());
  window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(host.textContent).toBe('late.svg'));
});

it('shows the icon named last, whichever arrives first', async () => {
  @Component({
    imports: [InlineSVGDirective],
    template: `<span [inlineSVG]="icon()" [setSVGAttributes]="{ class: 'large' }"></span>`,
  })
  class Host {
    readonly icon = signal('slow.svg');
  }
  let finishSlow!: (reply: unknown) => void;
  // Holds back the reply for the first icon until finishSlow is called, so that the second icon
  // overtakes it.
  Request.mockReturnValueOnce(new Promise((resolve) => (finishSlow = resolve)));
  const fixture = TestBed.createComponent(Host);
  const host: HTMLElement = fixture.nativeElement;
  await fixture.whenStable();
  fixture.componentInstance.icon.set('fast.svg');
  await fixture.whenStable();
  await vi.waitFor(() => expect(host.textContent).toBe('fast.svg'));
  finishSlow(await drawn({ baseURI: 'slow.svg' }));
  // Gives the late drawing time to reach the directive; without this wait the check below would
  // pass even if the old icon were drawn.
  await new Promise((resolve) => setTimeout(resolve));
  expect(host.textContent).toBe('fast.svg');
  expect(host.querySelector('svg')!.classList).toContain('large');
});
