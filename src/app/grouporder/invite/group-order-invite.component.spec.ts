/*
 * Runs the invitation screen against fake services and compares the order of the steps it takes.
 * openInvitation builds the screen and holds back the backend's answer about the code; join enters
 * a name and submits twice, and answer releases the answer and returns the steps noted so far. A
 * test can therefore submit or leave the screen while the checks are still waiting. The fakes
 * write to one shared list, so both a missing step and a surplus one fail the comparison.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideSheets, provideSnackBar } from '../../../testing/messages';
import { of } from 'rxjs';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { TableActions } from '../../inhouse/landing/table-actions';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { LocationService } from '../../locations/data/location.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { UserProfileService } from '../../store/user/user-profile.service';
import { OrderSettings } from '../../webshop/order/order-settings';
import { GroupOrderInviteComponent } from './group-order-invite.component';

/**
 * A timer runs after the pending promise callbacks, so one pause lets a chain of already settled
 * promises run to its end.
 */
const pause = () => new Promise((resolve) => setTimeout(resolve));

/** The screen, while the backend has yet to say what the code stands for. */
async function openInvitation({
  heldGroup = '',
  isOpen = true,
  hasStoredSeat = false,
  agrees = true,
  goesBack = false,
} = {}) {
  const steps: string[] = [];
  // Notes the step and passes the result through, so a fake can log and answer in one expression;
  // without a result it gives undefined.
  const note = <Result>(step: string, result?: Result) => (steps.push(step), result);
  let tell!: (info: object) => void;
  const info = new Promise((resolve) => (tell = resolve));
  const table = {
    GroupCode: heldGroup,
    GetInfoFromGroupcode: async () => ({ group_code_info: await info }),
    TryUseCachedDataForGroup: async () => note('stored seat', hasStoredSeat),
    async mayJoinGroup() {
      // The question takes a former seat again, which may be in another group.
      table.GroupCode = 'G2';
      // fixture is declared further down, which works because this runs only after the component
      // has been created.
      if (goesBack) {
        fixture.destroy();
      }
      return note('question', agrees);
    },
    JoinGroupCode: async () => note('new seat', { success: true }),
    openInHauseLandingPage: async () => note('own group'),
  };
  const values: [unknown, object][] = [
    [Router, { navigateByUrl: async (page: string) => note(page) }],
    [RouterHelperService, { getRouteTargetData: (key: string) => ({ groupcode: 'G1' })[key] }],
    [IconCacheService, { getSVG: () => new Promise(() => undefined) }],
    [UserHelperService, { IsRegistered: false }],
    [UserProfileService, {}],
    [TableActions, {}],
    [OrderSettings, { getWebshopSettings: async () => ({}) }],
    [
      LocationService,
      { GetWebshopLocationInfoViewModel: async () => ({ checkOpenTime: () => isOpen }) },
    ],
    [InHouseOrderService, table],
  ];
  TestBed.configureTestingModule({
    providers: [
      ...values.map(([provide, useValue]) => ({ provide, useValue })),
      provideSnackBar(() => note('message')),
      provideSheets((_: never, { data }: { data: { title: string } }) =>
        note(data.title, { afterDismissed: () => of(undefined) }),
      ),
    ],
  }).overrideProvider(OverlaySpinnerService, { useValue: { during: (work: unknown) => work } });
  const fixture = TestBed.createComponent(GroupOrderInviteComponent);
  await fixture.whenStable();
  const screen: HTMLElement = fixture.nativeElement;
  return {
    fixture,
    async join() {
      const field = screen.querySelector('input')!;
      field.value = 'Ben';
      field.dispatchEvent(new Event('input'));
      await pause();
      // The second submit arrives while the first still waits, so it must be dropped by isJoining;
      // otherwise the question would be noted twice.
      [1, 2].forEach(() => screen.querySelector('form')!.dispatchEvent(new Event('submit')));
    },
    async answer(change: object = {}) {
      tell({ valide: true, location: 1, group_name: 'Beta', group_creator: 'Anna', ...change });
      await pause();
      return steps;
    },
  };
}

// For the newcomer the code G1 meets no held group and no stored seat, so the question, the new
// seat and the next page follow. A guest holding G2 is stopped by the first check, before the
// backend's answer matters.
it.each([
  ['a newcomer', {}, ['stored seat', 'question', 'new seat', '/groupOrderServiceSelector']],
  ['a guest who keeps the own order', { agrees: false }, ['stored seat', 'question']],
  ['a guest who goes back before the answer', { goesBack: true }, ['stored seat', 'question']],
  ['a member who comes back', { hasStoredSeat: true }, ['stored seat', 'own group']],
  ['a closed location', { isOpen: false }, ['phGroupOrder_LocationClosed_Title', '/menuservice']],
  [
    'a member of another group',
    { heldGroup: 'G2' },
    ['phGroupOrder_UserIsAlready_Member_Title', 'own group'],
  ],
])('joining twice during the checks waits for them: %s', async (_, situation, steps) => {
  const invitation = await openInvitation(situation);
  await invitation.join();
  expect(await invitation.answer()).toEqual(steps);
});

it('a guest who has kept the own order may think again', async () => {
  const invitation = await openInvitation({ agrees: false });
  await invitation.answer();
  await invitation.join();
  await pause();
  await invitation.join();
  await pause();
  // The first no ends only that attempt: isJoining is released and hasAgreed stays false, so the
  // second round asks again. The stored seat is tried once, since the checks run once per screen.
  expect(await invitation.answer()).toEqual(['stored seat', 'question', 'question']);
});

it.each([{}, { is_full: true }])(
  'does nothing once it is left, whatever comes: %o',
  async (info) => {
    const invitation = await openInvitation({ hasStoredSeat: true });
    invitation.fixture.destroy();
    expect(await invitation.answer(info)).toEqual([]);
  },
);
