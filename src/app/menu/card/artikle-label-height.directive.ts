import { Directive, ElementRef, inject, input, OnChanges, OnDestroy, Service } from '@angular/core';

/** Line heights in pixels, each one more than its font. Smaller names would be hard to read. */
const smallerSizes = [17, 16, 15, 14];
const smallest = smallerSizes.at(-1)!;

function setSize({ style }: HTMLElement, size: number, lineHeight = size): void {
  style.font = `600 ${size - 1}px/${lineHeight}px var(--brand-font-display)`;
}

function heightInside(label: HTMLElement): number {
  return label.clientHeight - Number.parseFloat(getComputedStyle(label).paddingTop);
}

/**
 * The browser reports names that appear or change their size, before they are painted; out of sight
 * they don't appear. All are measured before the first one is changed.
 */
@Service()
class LabelFitting {
  private readonly observer = new ResizeObserver((changes) => {
    const labels = changes.map(({ target }) => target as HTMLElement);
    const heights = labels.map(({ clientHeight }) => clientHeight);
    this.fit(labels);
    // Unobserved first: resizing an observed element inside its callback raises a loop error.
    for (const label of labels.filter(
      ({ clientHeight }, index) => clientHeight !== heights[index],
    )) {
      this.unobserve(label);
      requestAnimationFrame(() => label.isConnected && this.observe(label));
    }
  });

  /** Reports the label at once, also when it is observed already. */
  observe(label: HTMLElement): void {
    this.observer.unobserve(label);
    this.observer.observe(label);
  }

  unobserve(label: HTMLElement): void {
    this.observer.unobserve(label);
  }

  private fit(labels: readonly HTMLElement[]): void {
    const isTooLong = (label: HTMLElement) =>
      label.scrollHeight > label.clientHeight || label.scrollWidth > label.clientWidth;
    for (const label of labels) {
      label.classList.remove('cut');
      label.style.font = '';
    }
    for (const size of smallerSizes) {
      labels = labels.filter(isTooLong);
      labels.forEach((label) => setSize(label, size));
    }
    const heights = labels.filter(isTooLong).map((label) => [label, heightInside(label)] as const);
    for (const [label, height] of heights) {
      // The lines fill their place, so that nothing shows of the next one.
      const lines = Math.max(Math.floor(height / smallest), 1);
      setSize(label, smallest, height / lines);
      label.style.setProperty('--lines', String(lines));
      label.classList.add('cut');
    }
  }
}

/** Shrinks a product's name until it fits into its place; what is still too long is cut. */
@Directive({ selector: '[artikleLabelHeight]' })
export class ArtikleLabelHeightDirective implements OnChanges, OnDestroy {
  private readonly label = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly fitting = inject(LabelFitting);

  readonly artikleLabelHeight = input.required<string>();

  ngOnChanges(): void {
    this.fitting.observe(this.label);
  }

  ngOnDestroy(): void {
    this.fitting.unobserve(this.label);
  }
}
