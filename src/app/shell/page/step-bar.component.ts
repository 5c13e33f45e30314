import {
  afterRenderEffect,
  Component,
  ElementRef,
  inject,
  input,
  viewChild,
  viewChildren,
} from '@angular/core';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { ScrollHelper } from '../routing/scroll-helper';

const shake = [0, -1, 2, -4, 4, -4, 4, -4, 2, -1, 0].map((shift) => ({ translate: `${shift}px` }));

/**
 * The steps of a page, for its sub-header. They show the way and are no links. The shown step is
 * also the page's heading; another step begins at the top, with the focus there.
 */
@Component({
  selector: 'qd-stepbar',
  host: { '[class.center-tab]': 'labels().length === 1', '(click)': 'onClick($event.target)' },
  template: `
    <h1 #heading class="visually-hidden" tabindex="-1">{{ language.value(labels()[index()]) }}</h1>
    <ol>
      @for (label of labels(); track label) {
        <li [attr.aria-current]="$index === index() ? 'step' : null">
          <span #step>{{ language.value(label) }}</span>
        </li>
      }
    </ol>
  `,
  styleUrl: './step-bar.component.scss',
})
export class StepBarComponent {
  protected readonly language = inject(CoreLanguageService);
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly steps = viewChildren<ElementRef<HTMLElement>>('step');

  /** Text keys, in the order of the steps. */
  readonly labels = input.required<readonly string[]>();
  readonly index = input.required<number>();

  constructor() {
    const scroll = inject(ScrollHelper);
    let former: number | undefined;
    afterRenderEffect(() => {
      if (former !== undefined && former !== this.index()) {
        scroll.ScrollElementToTop(0);
        this.heading().nativeElement.focus({ preventScroll: true });
      }
      former = this.index();
    });
  }

  /** A tap on another step highlights the step that has to be done first. */
  protected onClick(target: EventTarget | null): void {
    const tapped = this.steps().findIndex(({ nativeElement }) => nativeElement === target);
    if (tapped >= 0 && tapped !== this.index()) {
      this.ShakeLabel();
    }
  }

  private ShakeLabel(): void {
    if (!matchMedia('(prefers-reduced-motion: reduce)').matches) {
      const { nativeElement } = this.steps()[this.index()];
      nativeElement.animate(shake, { duration: 1000, easing: 'ease-in' });
    }
  }
}
