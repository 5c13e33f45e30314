/*
 * Pins down when the cover appears, darkens and goes, on a clock the tests move by hand. A short
 * load leaves at once without turning dark; a cover that has turned dark stays at least until 2300
 * ms after it was asked for; overlapping loads hold it until the last is answered.
 */
import { TestBed } from '@angular/core/testing';
import { OverlaySpinnerService } from './overlay-spinner.service';

describe('OverlaySpinnerService', () => {
  let overlay: OverlaySpinnerService;
  let removals: number;

  const covered = () => !!document.querySelector('overlayspinner');
  const dark = () => !!document.querySelector('.overlay-dark-backdrop');

  beforeEach(() => {
    // Comes before the service is created, so that its timers run on the faked clock.
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [OverlaySpinnerService] });
    overlay = TestBed.inject(OverlaySpinnerService);
    removals = 0;
    overlay.InitialLoadObserver.subscribe(() => removals++);
  });

  afterEach(() => vi.useRealTimers());

  it('never turns dark for a short load', () => {
    overlay.ShowLayoutSpinner();
    vi.advanceTimersByTime(100);
    overlay.HideLayoutSpinner();
    expect(covered()).toBe(false);
    // Long enough for a dark phase left pending to show itself.
    vi.advanceTimersByTime(5000);
    expect(dark()).toBe(false);
    expect(removals).toBe(1);
  });

  it('shows the spinner long enough to be seen', () => {
    overlay.ShowLayoutSpinner();
    vi.advanceTimersByTime(1000);
    expect(dark()).toBe(true);
    overlay.HideLayoutSpinner();
    // 1000 ms are gone already, so the removal falls at 1000 + 1300 = 2300 ms.
    vi.advanceTimersByTime(1299);
    expect(covered()).toBe(true);
    vi.advanceTimersByTime(1);
    expect(covered()).toBe(false);
  });

  it('goes at once after a long load', () => {
    overlay.ShowLayoutSpinner();
    vi.advanceTimersByTime(3000);
    overlay.HideLayoutSpinner();
    expect(covered()).toBe(false);
  });

  it('stays for a load that begins while the removal waits', () => {
    overlay.ShowLayoutSpinner();
    vi.advanceTimersByTime(1000);
    overlay.HideLayoutSpinner();
    vi.advanceTimersByTime(500);
    overlay.ShowLayoutSpinner();
    // Reaches 2400 ms, past the 2300 at which the waiting removal was due.
    vi.advanceTimersByTime(900);
    expect(covered()).toBe(true);
    vi.advanceTimersByTime(1600);
    overlay.HideLayoutSpinner();
    expect(covered()).toBe(false);
  });

  it('needs as many answers as requests, and ignores one too many', () => {
    // The surplus call must not count as minus one, or the first answer below would already bring
    // two requests to zero.
    overlay.HideLayoutSpinner();
    overlay.ShowLayoutSpinner();
    overlay.ShowLayoutSpinner();
    overlay.HideLayoutSpinner();
    expect(covered()).toBe(true);
    overlay.HideLayoutSpinner();
    expect(covered()).toBe(false);
  });

  it('goes when the work fails', async () => {
    // The rejection reaches the caller, and the cover goes without the clock being moved.
    await expect(overlay.during(Promise.reject(new Error('lost')))).rejects.toThrow('lost');
    expect(covered()).toBe(false);
  });
});
