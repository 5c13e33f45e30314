/*
 * Shows recommended products three at a time and turns the page every five seconds. The page index
 * is the only state: the timer and both arrows write it, and the visible cards and the arrows'
 * visibility are computed from it. Each use of an arrow also restarts the timer. Opening a card or
 * closing the strip is only reported to the parent, which decides what happens.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { interval, startWith, Subject, switchMap } from 'rxjs';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { controlName } from '../../ordering/widgets/control-names';
import { DishComponent } from '../../ordering/widgets/dish.component';
import { SOTTextPipe } from '../../ordering/widgets/sot-text.pipe';
import { SOTProductViewModel } from '../../service/models/product-view-model';

const RECOMMENDATIONS_PER_SITE = 3;
/** In seconds. */
const RECOMMENDATIONS_AUTO_SCROLL_INTERVAL = 5;

/** What goes with the basket, a page of cards at a time. The pages turn by themselves. */
@Component({
  selector: 'footer[sot-recommendations]',
  imports: [DishComponent, InlineSVGDirective, LangKeyDirective, SOTTextPipe],
  host: { class: 'recs' },
  template: `
    <div class="head">
      <h2 langkey="order_recommendation"></h2>
      <button
        type="button"
        class="sot-sign"
        [class.hide]="!has_prev_recomendation_page()"
        [attr.aria-label]="controlName('previous')"
        (click)="showPrevRecommendations()"
      >
        <span inlineSVG="sot/backward.svg"></span>
      </button>
      <button
        type="button"
        class="sot-sign"
        [class.hide]="!has_next_recomendation_page()"
        [attr.aria-label]="controlName('next')"
        (click)="showNextRecommendations()"
      >
        <span inlineSVG="sot/forward.svg"></span>
      </button>
      <button
        type="button"
        hidden
        [attr.aria-label]="'button_cancel' | sotText"
        (click)="closed.emit()"
      >
        <span inlineSVG="sot/close.svg"></span>
      </button>
    </div>
    <div class="dishes">
      @for (product of getRecommendationsForSite(); track product) {
        <article
          sot-dish
          [product]="product"
          [price]="product.priceWithExtras"
          (opened)="opened.emit(product)"
        ></article>
      }
    </div>
  `,
  styles: `
    :host {
      padding: var(--space-2) var(--space-4) var(--space-4);
      background: color-mix(in oklab, var(--brand-ink) 6%, var(--brand-page));
    }
    .head {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      margin-bottom: var(--space-2);
    }
    h2 {
      flex: 1;
      margin-left: 4px;
    }
    .sot-sign {
      border-radius: var(--corner-round);
      background: var(--app-card);
    }
    .hide {
      visibility: hidden;
    }
    .dishes {
      --columns: 3;
    }
    article {
      animation: fade-in var(--motion-bar) var(--ease);
    }
  `,
})
export class RecommendationsComponent {
  readonly recommendations = input.required<readonly SOTProductViewModel[]>();
  readonly opened = output<SOTProductViewModel>();
  readonly closed = output<void>();

  private readonly page = signal(0);
  /**
   * Carries no value; an emission just tells the timer in the constructor to begin again.
   */
  private readonly turnedByHand = new Subject<void>();
  /**
   * Index of the last page, counted from 0. Seven products give floor(6 / 3) = 2 and three give
   * floor(2 / 3) = 0. An empty list gives -1, so there is no next page and the timer keeps the
   * index at 0.
   */
  private readonly max_recomendation_page = computed(() =>
    Math.floor((this.recommendations().length - 1) / RECOMMENDATIONS_PER_SITE),
  );

  /**
   * Templates reach only members of the class, so the imported function needs a field.
   */
  protected readonly controlName = controlName;
  protected readonly has_prev_recomendation_page = computed(() => this.page() > 0);
  protected readonly has_next_recomendation_page = computed(
    () => this.page() < this.max_recomendation_page(),
  );
  /**
   * The last page may be short: with seven products, page 2 starts at index 6 and holds one card.
   */
  protected readonly getRecommendationsForSite = computed(() => {
    const first = this.page() * RECOMMENDATIONS_PER_SITE;
    return this.recommendations().slice(first, first + RECOMMENDATIONS_PER_SITE);
  });

  constructor() {
    // The start value sets the first interval going without a touch. At every later emission
    // switchMap drops the running interval for a new one, so a page turned by hand stands for the
    // full five seconds. takeUntilDestroyed comes last so that it ends the inner interval too;
    // placed before switchMap, it would leave that one ticking after the component is gone. Behind
    // the last page the timer goes back to 0.
    this.turnedByHand
      .pipe(
        startWith(undefined),
        switchMap(() => interval(RECOMMENDATIONS_AUTO_SCROLL_INTERVAL * 1000)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.page.set(this.has_next_recomendation_page() ? this.page() + 1 : 0));
  }

  protected showPrevRecommendations(): void {
    // Stops at the first page instead of wrapping round as the timer does.
    this.page.update((page) => Math.max(page - 1, 0));
    this.turnedByHand.next();
  }

  protected showNextRecommendations(): void {
    // Holds at the last page: with seven products, page 2 stays 2. The timer restarts even when
    // the page doesn't change.
    this.page.update((page) => Math.min(page + 1, this.max_recomendation_page()));
    this.turnedByHand.next();
  }
}
