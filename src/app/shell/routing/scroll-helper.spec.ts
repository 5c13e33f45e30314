/*
 * Checks that InfiniteScrollObserver still reports the end when the scroll event that reaches it
 * falls into the throttle's pause.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { ScrollHelper } from './scroll-helper';

it('notices a guest who reaches the end right after another step', () => {
  vi.useFakeTimers();
  const viewType = { viewType: ViewType.Small, observeViewTypeChanges: NEVER };
  TestBed.configureTestingModule({
    providers: [{ provide: ViewTypeService, useValue: viewType }],
  });
  const page = document.body.appendChild(document.createElement('div'));
  page.id = 'page';
  const height = 3 * window.innerHeight;
  Object.defineProperty(page, 'scrollHeight', { value: height });
  const scrollTo = (position: number) => {
    page.scrollTop = position;
    page.dispatchEvent(new Event('scroll'));
  };
  const ends: boolean[] = [];
  const watch = TestBed.inject(ScrollHelper)
    .InfiniteScrollObserver()
    .subscribe((isNear) => ends.push(isNear));
  // With a window 800 high the page measures 2400. At position 1 there are 1599 left, not under
  // 400, so nothing is emitted; at 1600 none are left, and the throttle's trailing event reports
  // it.
  scrollTo(1);
  scrollTo(height - window.innerHeight);
  vi.advanceTimersByTime(100);
  expect(ends).toEqual([true]);
  watch.unsubscribe();
  page.remove();
  vi.useRealTimers();
});
