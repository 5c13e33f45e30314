import { Directive, ElementRef, inject, input, OnChanges, OnDestroy, Service } from '@angular/core';

/** Line heights in pixels, each one more than its font. Smaller names would be hard to read. */
const smallerSizes = [17, 16, 15, 14];

/**
 * The browser reports names that appear or change their size, before they are painted; out of sight
 * they don't appear. All are measured before the first one is changed.
 */
@Service()
class LabelFitting {
  private readonly observer = new ResizeObserver((changes) =>
    this.fit(changes.map(({ target }) => target as HTMLElement)),
  );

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
      for (const { style } of labels) {
        style.font = `600 ${size - 1}px/${size}px var(--brand-font-display)`;
      }
    }
    for (const label of labels.filter(isTooLong)) {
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
