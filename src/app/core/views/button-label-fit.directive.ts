import {
  afterNextRender,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  Service,
} from '@angular/core';

/** The widest a label may be: its button's width plus a share of the space between the buttons. */
export function labelLimit(pageWidth: number, buttonWidth: number, buttonCount: number): number {
  const edges = 48;
  const free = (pageWidth - edges - (buttonCount + 1) * buttonWidth) / buttonCount;
  return buttonWidth + Math.min(free, edges);
}

/** Measures all labels before it changes the first one, so that the page is laid out only once. */
@Service()
class LabelFitting {
  private readonly buttons = new Set<ButtonLabelFitDirective>();
  private readonly observer = new ResizeObserver(() => requestAnimationFrame(() => this.fit()));

  add(button: ButtonLabelFitDirective, ...elements: Element[]): () => void {
    this.buttons.add(button);
    elements.forEach((element) => this.observer.observe(element));
    return () => {
      this.buttons.delete(button);
      elements.forEach((element) => this.observer.unobserve(element));
    };
  }

  private fit(): void {
    const changes = [...this.buttons].map((button) => button.checkLabelWidth());
    changes.forEach((change) => change?.());
  }
}

/**
 * Shrinks the label of a bottom bar's button until it fits, when the window, the language or the
 * font changes. The label is the last element in the button.
 */
@Directive({ selector: '[footerLabelWidth]' })
export class ButtonLabelFitDirective {
  private readonly button: HTMLElement = inject(ElementRef).nativeElement;

  readonly buttonCount = input.required<number>();

  constructor() {
    const fitting = inject(LabelFitting);
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      destroyRef.onDestroy(fitting.add(this, this.button, this.label));
    });
  }

  private get label(): HTMLElement {
    return this.button.lastElementChild as HTMLElement;
  }

  /** Measures the label; returns the change to apply, if one is needed. */
  checkLabelWidth(): (() => void) | undefined {
    const root = document.documentElement;
    const label = this.label;
    const width = label.getBoundingClientRect().width;
    const limit = labelLimit(root.clientWidth, this.button.offsetWidth, this.buttonCount());
    const unit = parseFloat(getComputedStyle(root).getPropertyValue('--vh'));
    if (!unit || width <= limit) {
      return undefined;
    }
    const widthPerUnit = (width / parseFloat(getComputedStyle(label).fontSize)) * unit;
    const size = Math.min(Math.max(limit / widthPerUnit, 0.6), 1.55);
    return () => (label.style.fontSize = `calc(${size} * var(--vh))`);
  }
}
