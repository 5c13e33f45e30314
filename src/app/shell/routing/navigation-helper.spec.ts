/*
 * Tests how content is opened by type and id, and how content that has not arrived yet is waited
 * for. Two subjects play the router's events and the store's changes, and the `stored` array
 * decides what the store contains. A test moves time on by changing these and then letting pending
 * promises finish.
 */
import { TestBed } from '@angular/core/testing';
import { NavigationStart, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { TermService } from '../../dialogs/terms/term.service';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { NavigationHelper } from './navigation-helper';
import { RouterHelperService } from './router-helper.service';

describe('NavigationHelper', () => {
  const events = new Subject<unknown>();
  const changes = new Subject<void>();
  const navigate = vi.fn(() => Promise.resolve(true));
  const handOver = vi.fn();
  const openTermModel = vi.fn();
  // Rejects on purpose: the helper has to swallow the failure, since the content may still arrive
  // by another way.
  const refresh = vi.fn(() => Promise.reject(new Error('no internet')));
  let stored: number[];
  let helper: NavigationHelper;

  beforeEach(() => {
    vi.clearAllMocks();
    stored = [];
    vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockReturnValue({
      ObserveChanges: changes,
      // Reads `stored` at the time of the call, so an id pushed later is found by the next look.
      Contains: async (id: number) => stored.includes(id),
      RefreshObjectsFromServer: refresh,
    } as never);
    TestBed.configureTestingModule({
      providers: [
        { provide: Router, useValue: { events, navigate } },
        { provide: RouterHelperService, useValue: { setRouteTargetDataByKey: handOver } },
        { provide: TermService, useValue: { openTermModel } },
        { provide: ObjObsInjectHelper, useValue: {} },
      ],
    });
    helper = TestBed.inject(NavigationHelper);
  });

  afterEach(() => vi.restoreAllMocks());

  // A timer runs only after the queued promise callbacks, so the helper's chain of awaits has
  // finished by then.
  const settled = () => new Promise((resolve) => setTimeout(resolve));

  // Bonus content has a detail path that differs from its list path plus "detail". An item group
  // opens the menu without its id, and id 0 counts as no id, so the event list opens.
  it.each([
    [ContentType.Location, 4711, ['/locationdetail', 4711]],
    [ContentType.Bonussystem, 3, ['/bonusactiondetail', 3]],
    [ContentType.Item_Group, 5, ['/menugroup']],
    [ContentType.News, 17, ['/news']],
    [ContentType.Event, 0, ['/event']],
  ])('opens content of type %d with id %d', (type, id, commands) => {
    helper.navigateToContent(type, id);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(commands);
  });

  it('opens a term over the shown screen, and nothing for no type', () => {
    helper.navigateToContent(ContentType.Term, 4);
    helper.navigateToContent(-1, 4);
    expect(openTermModel).toHaveBeenCalledExactlyOnceWith(4);
    expect(navigate).not.toHaveBeenCalled();
  });

  it('opens content named by a message when it arrives, and asks for it once there is a connection', async () => {
    const network = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    // Not awaited yet, because the call goes on to the refresh only once there is a connection.
    const asking = helper.tryNavigateToContent(ContentType.News, 18);
    await settled();
    expect(refresh).not.toHaveBeenCalled();
    network.mockReturnValue(true);
    window.dispatchEvent(new Event('online'));
    await asking;
    expect(refresh).toHaveBeenCalledOnce();
    expect(navigate).not.toHaveBeenCalled();
    stored.push(18);
    changes.next();
    // Both changes start a look before either has its answer. The first to finish closes the wait,
    // and the second sees that after its own await, so the screen opens once.
    changes.next();
    await settled();
    expect(handOver).toHaveBeenCalledExactlyOnceWith('targetScrollId', 18);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/news']);
    // The content is there now, so it opens directly and the refresh count stays at one.
    await helper.tryNavigateToContent(ContentType.News, 18);
    expect(refresh).toHaveBeenCalledOnce();
  });

  it('leaves a guest alone who has moved on meanwhile', async () => {
    // Returns while the wait is still open: the id is not stored, and only the refresh has been
    // tried.
    await helper.tryNavigateToContent(ContentType.News, 18);
    // The start of another navigation ends the wait, so the change below no longer leads to a
    // look.
    events.next(new NavigationStart(2, '/location'));
    stored.push(18);
    changes.next();
    await settled();
    expect(navigate).not.toHaveBeenCalled();
  });
});
