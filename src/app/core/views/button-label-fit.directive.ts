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

/** Measures all labels before it shrinks the first one, so that the page is laid out only once. */
@Service()
class LabelFitting {
  private readonly buttons = new Set<ButtonLabelFitDirective>();
  private readonly fitSoon = () => requestAnimationFrame(() => this.fit());
  private readonly observer = new ResizeObserver(this.fitSoon);

  constructor() {
    // Another width of the page changes the space between the buttons, but not always their size.
    addEventListener('resize', this.fitSoon);
  }

  add(button: ButtonLabelFitDirective, ...elements: Element[]): () => void {
    this.buttons.add(button);
    elements.forEach((element) => this.observer.observe(element));
    return () => {
      this.buttons.delete(button);
      elements.forEach((element) => this.observer.unobserve(element));
    };
  }

  private fit(): void {
    this.buttons.forEach((button) => button.restoreLabelSize());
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

  /** Gives the label the size that the styles ask for. */
  restoreLabelSize(): void {
    this.label.style.fontSize = '';
  }

  /** Measures the label; returns the change to apply, if one is needed. */
  checkLabelWidth(): (() => void) | undefined {
    const { label } = this;
    const { width } = label.getBoundingClientRect();
    const pageWidth = document.documentElement.clientWidth;
    const limit = labelLimit(pageWidth, this.button.offsetWidth, this.buttonCount());
    if (width <= limit) {
      return undefined;
    }
    // Relative, because phones enlarge sizes in pixels once more where the guest wants large text.
    return () => (label.style.fontSize = `${limit / width}em`);
  }
}
