/*
 * Shows one basket line and passes changes of count, course and comment to `WebshopService`. The
 * item comes in through `line`, and price, details and comment display are computed from it, so a
 * new item updates them all. The sole state kept here is `draft`, which exists from opening or
 * typing in the comment field until it is left. Removing a piece also looks after the focus, since
 * the line itself may vanish.
 */
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { injectFocusKeeper } from '../../core/views/keep-focus';
import { AmountComponent } from '../../core/widgets/amount.component';
import type { MenuCourse } from '../../store/models/webshop-settings';
import { WebshopService } from '../order/webshop.service';
import { MaxItemCount } from '../rules/basket-item';
import { lineDetails } from './basket-view-models';
import type { BasketLineViewModel } from './basket.service';

/** One line: what it is, how many, what it costs, and what the kitchen is to know. */
@Component({
  selector: 'li[qd-basketline]',
  imports: [AmountComponent, InlineSVGDirective],
  templateUrl: './basket-line.component.html',
  styleUrl: './basket-line.component.scss',
})
export class BasketLineComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly iosHelper = inject(IosHelperService);
  private readonly keepFocus = injectFocusKeeper();
  protected readonly language = inject(CoreLanguageService);
  protected readonly webshop = inject(WebshopService);

  readonly line = input.required<BasketLineViewModel>();
  readonly courses = input.required<readonly MenuCourse[]>();

  private readonly commentField = viewChild<ElementRef<HTMLElement>>('commentField');
  protected readonly MaxItemCount = MaxItemCount;
  protected readonly item = computed(() => this.line().item);
  /** Set while the guest is in the field, so that a late answer of the table cannot write into it. */
  protected readonly draft = signal<string | undefined>(undefined);
  /**
   * An empty draft counts as well: it opens the field for an item that has no comment yet.
   */
  protected readonly showComment = computed(
    () => this.draft() !== undefined || !!this.item().comment,
  );

  protected readonly details = computed(() => {
    const { valid_date, deposit, count, variable_price, product_extras: extras } = this.item();
    const { webshop } = this;
    // A variable price of 0 is left out while the basket can be modified, but passed on as 0 when
    // it cannot.
    return lineDetails(
      this.language,
      (amount) => webshop.formatCurrency(amount),
      { valid_date, deposit, count, extras },
      variable_price > 0 || !webshop.allowBasketModification ? variable_price : undefined,
    );
  });

  /**
   * The deposit is due for each piece: price 3.50, deposit 0.25 and count 2 give 7.50.
   */
  protected readonly sum = computed(() => {
    const { price, deposit, count } = this.item();
    return this.webshop.formatCurrency((price + deposit) * count);
  });

  /**
   * Only the sign of `difference` matters, not its size; 0 would remove, too.
   */
  protected async changeCount(difference: number): Promise<void> {
    if (difference > 0) {
      return this.webshop.addCountItem(this.item());
    }
    // Parent and position must be taken before the removal, as a detached element has neither.
    const list = this.element.parentElement!;
    const index = [...list.children].indexOf(this.element);
    await this.webshop.removeCountItem(this.item());
    // With the last piece the line is gone. The next one, whose name is read out, takes its place.
    this.keepFocus(this.element, () => {
      // If the second of three lines goes, index 1 now finds the former third. If the last goes,
      // the new last one is taken. With no line or no list left, the focus goes to the page's
      // heading.
      const line = list.isConnected && (list.children[index] ?? list.lastElementChild);
      return line ? line.querySelector('h3') : document.querySelector('h1');
    });
  }

  /**
   * Both sides become numbers, so '2' matches 2. An undefined course turns into NaN and matches
   * none.
   */
  protected isChosen({ id }: MenuCourse): boolean {
    return Number(id) === Number(this.item().menucourse);
  }

  /**
   * Tapping the chosen course again takes it back by sending 0.
   */
  protected toggleGroupChange(course: MenuCourse): void {
    const menucourse = this.isChosen(course) ? 0 : Number(course.id);
    this.webshop.annotateItem(this.item(), { menucourse });
  }

  protected shippingItemCommentToggle(): void {
    this.draft.set('');
    // The field is rendered only after the draft is set, so focusing has to wait. The injector is
    // passed because an event handler runs outside an injection context.
    afterNextRender(() => this.commentField()?.nativeElement.focus(), { injector: this.injector });
  }

  /**
   * The draft keeps the text as typed, while the item gets it trimmed. A space at the end survives
   * until the next word is typed.
   */
  protected writeComment(text: string): void {
    this.draft.set(text);
    this.webshop.annotateItem(this.item(), { comment: text.trim() });
  }

  /**
   * Runs whether or not there is text. Dropping the draft hides the field only if the item has no
   * comment.
   */
  protected closeEmptyTexeArea(): void {
    this.draft.set(undefined);
    this.iosHelper.setWebviewAfterBlur();
  }
}
