/*
 * Runs a real Angular router over blank screens and checks what RouterHelperService makes of its
 * events: direction, handed-over data, frame settings, timers, sign-out and the way out of a
 * refused start. The navigation tests go through start, which builds the module and triggers the
 * first navigation. The tests in the describe block share one route table, while the later ones
 * bring routes whose guards refuse or redirect. readQuery is tested without a router.
 */
import { Location } from '@angular/common';
import { provideLocationMocks, SpyLocation } from '@angular/common/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouterOutlet, Routes } from '@angular/router';
import { settled } from '../../../testing/settled';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { PopStateDirection } from '../../core/enumerations';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';
import { ViewTypeService } from '../../core/views/view-type.service';
import { readQuery, RouterHelperService } from './router-helper.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';

const { Imprative, Backward, Forward } = PopStateDirection;

@Component({ template: '' })
class Screen {}

@Component({ imports: [RouterOutlet], template: '<router-outlet />' })
class Root {}

const SignOut = vi.fn(() => Promise.resolve(true));
const IsRegistrationConfirmed = vi.fn<() => Promise<boolean>>();

/**
 * The helper subscribes to the router in its constructor, so it has to exist before
 * initialNavigation or it would miss the first events. With isMobile true it neither reads the
 * window's query nor writes it into the history state.
 */
function start(routes: Routes, address = '/'): Promise<unknown> {
  TestBed.configureTestingModule({
    providers: [
      provideRouter(routes),
      provideLocationMocks(),
      { provide: CoreCOMService, useValue: { environment: { client: { isMobile: true } } } },
      { provide: ObjObsInjectHelper, useValue: { quendoServer: { Auth: { SignOut } } } },
      { provide: SnackBarService, useValue: {} },
      { provide: UserHelperService, useValue: { IsRegistrationConfirmed } },
    ],
  });
  TestBed.inject(RouterHelperService);
  TestBed.createComponent(Root);
  (TestBed.inject(Location) as SpyLocation).setInitialPath(address);
  TestBed.inject(Router).initialNavigation();
  return settled();
}

describe('RouterHelperService', () => {
  let router: Router;
  let helper: RouterHelperService;
  let location: SpyLocation;

  beforeEach(async () => {
    const data = { hideFooter: true, showCookiebanner: false, moduleNameReference: 'bonusaction' };
    await start([
      { path: '', component: Screen },
      { path: 'closed', component: Screen, canActivate: [() => false] },
      { path: 'bonus/:id', component: Screen, data },
      { path: '**', component: Screen },
    ]);
    router = TestBed.inject(Router);
    helper = TestBed.inject(RouterHelperService);
    location = TestBed.inject(Location) as SpyLocation;
  });

  const step = async (move: 'back' | 'forward') => {
    location[move]();
    await settled();
    return helper.PopStateDirection;
  };

  it('tells the way through the history', async () => {
    for (const path of ['/a', '/b', '/c']) {
      await router.navigateByUrl(path);
    }
    // The start took navigation id 1, so the three paths hold 2, 3 and 4. Going back restores 3,
    // the first restored id, hence Backward; then 2, which is smaller and changes nothing. The
    // router renumbers an entry it returns to, so /b now holds 5: larger than 2, it turns the
    // direction to Forward, and the 4 of /c leaves it so.
    expect(helper.PopStateDirection).toBe(Imprative);
    expect(await step('back')).toBe(Backward);
    expect(await step('back')).toBe(Backward);
    expect(await step('forward')).toBe(Forward);
    expect(await step('forward')).toBe(Forward);
  });

  it('hands data to the next screen that opens, and to that one alone', async () => {
    helper.setRouteTargetDataByKey('tablecode', 'B1107');
    helper.setRouteTargetDataByKey('isGroupOrder', true);
    // A refused navigation never reaches NavigationEnd, so the data stays pending until /a opens;
    // the end of /b then replaces it with an empty object.
    await router.navigateByUrl('/closed');
    expect(helper.getRouteTargetData('tablecode')).toBeUndefined();
    await router.navigateByUrl('/a');
    expect(helper.getRouteTargetData('tablecode')).toBe('B1107');
    expect(helper.getRouteTargetData('isGroupOrder')).toBe(true);
    await router.navigateByUrl('/b');
    expect(helper.getRouteTargetData('tablecode')).toBeUndefined();
  });

  it('applies what the route says about the frame', async () => {
    // Object.create returns any, which lets a title with a single label pass the type check. The
    // route's moduleNameReference wins over bonus, the first segment of its path.
    helper.setPageTitles(
      new Map([['bonusaction', Object.assign(Object.create(null), { labelDE: 'Bonus' })]]),
    );
    await router.navigateByUrl('/bonus/3');
    expect(helper.MainFooterObserver()).toBe(true);
    expect(helper.ShowCookiebannerObserver()).toBe(false);
    expect(helper.pageTitle()?.labelDE).toBe('Bonus');
    await router.navigateByUrl('/a');
    expect(helper.MainFooterObserver()).toBe(false);
    expect(helper.ShowCookiebannerObserver()).toBe(true);
  });

  it('stops the timers of the screen that is left', async () => {
    const tick = vi.fn();
    helper.AddInterval(setInterval(tick, 1) as unknown as number);
    await router.navigateByUrl('/a');
    // Ticks from before the navigation ended do not count; a living 1 ms timer would tick again
    // within the next 20 ms.
    tick.mockClear();
    await new Promise((resolve) => setTimeout(resolve, 20));
    expect(tick).not.toHaveBeenCalled();
  });

  it.each([
    ['signs out whoever gives up the registration data', async () => false, 1],
    ['signs out no registered customer', async () => true, 0],
    ['signs out nobody whose record cannot be read', () => Promise.reject(new Error()), 0],
  ])('%s', async (_, confirmation, times) => {
    SignOut.mockClear();
    IsRegistrationConfirmed.mockImplementation(confirmation);
    await router.navigateByUrl('/registrationdata');
    // The helper answers this step by going to '/', which cancels it. A failed read counts as a
    // complete account, so only a confirmation of false signs out.
    await router.navigateByUrl('/loginactivation').catch(() => undefined);
    await vi.waitFor(() => expect(router.url).toBe('/'));
    await settled();
    expect(SignOut).toHaveBeenCalledTimes(times);
  });
});

it.each([
  ['a closed screen', '/webshop', false, '/'],
  ['a shop that a former basket locks', '/', true, '/fixedBasketError/0'],
])('a start never ends without a screen: %s', async (_, address, isLocked, expected) => {
  // When locked, '/' redirects to /webshop, which is refused; the helper tries '/' once more,
  // meets the same refusal and then opens /fixedBasketError/0. The flag is set inside the guard
  // because start has configured TestBed by then.
  const home = () => {
    TestBed.inject(ViewTypeService).navigationEnabled = !isLocked;
    return !isLocked || TestBed.inject(Router).parseUrl('/webshop');
  };
  await start(
    [
      { path: '', pathMatch: 'full', component: Screen, canActivate: [home] },
      { path: 'webshop', component: Screen, canActivate: [() => false] },
      { path: 'fixedBasketError/:errorCode', component: Screen },
    ],
    address,
  );
  const shown = () => TestBed.inject(Router).routerState.snapshot;
  await vi.waitFor(() => expect(shown().url).toBe(expected));
  expect(shown().root.firstChild).not.toBeNull();
});

it('goes home also when a link overtakes the way there and is refused in turn', async () => {
  // The first call starts a rival navigation, so its own is dropped although it returns true.
  // After /webshop is refused again, the second call simply lets '/' open.
  const home = vi.fn(() => true);
  home.mockImplementationOnce(() => {
    void TestBed.inject(Router).navigateByUrl('/webshop');
    return true;
  });
  await start(
    [
      { path: '', pathMatch: 'full', component: Screen, canActivate: [home] },
      { path: 'webshop', component: Screen, canActivate: [() => false] },
      { path: 'fixedBasketError/:errorCode', component: Screen },
    ],
    '/webshop',
  );
  const shown = () => TestBed.inject(Router).routerState.snapshot;
  await vi.waitFor(() => expect(shown().root.firstChild).not.toBeNull());
  expect(shown().url).toBe('/');
});

it.each([
  ['?loc=3&lng=en', { loc: '3', lng: 'en' }],
  ['?name=Fish%26Chips', { name: 'Fish&Chips' }],
  ['?x=100%', { x: '100%' }],
  ['', {}],
])('reads the start address %s', (query, values) => {
  expect(readQuery(query)).toEqual(values);
});
