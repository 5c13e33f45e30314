/*
 * Shows the group names in a row that scrolls sideways, with an arrow at an end only while more
 * names lie beyond it. Scrolling and changes of size both lead to checkEnds, which sets the two
 * signals that the template reads. An arrow only scrolls the row; the scroll events that follow
 * bring the arrows up to date. A touched group is emitted and not marked here, since the mark
 * follows activeId from the parent.
 */
import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { SOTItemGroupViewModel } from '../../service/models/item-group-view-model';
import { controlName } from '../widgets/control-names';
import { SOTTextPipe } from '../widgets/sot-text.pipe';

/** The names of the item groups, with the one in view marked. */
@Component({
  selector: 'sot-group-bar',
  imports: [InlineSVGDirective, SOTTextPipe],
  template: `
    <nav #bar [attr.aria-label]="controlName('menu')" (scroll)="checkEnds()">
      <div #labels>
        @for (group of groups(); track group.id) {
          <button
            type="button"
            [class.active]="group.id === activeId()"
            [attr.aria-current]="group.id === activeId() || null"
            (click)="chosen.emit(group)"
          >
            {{ group.label }}
          </button>
        }
      </div>
    </nav>
    @if (hasMoreBefore()) {
      <button
        type="button"
        class="arrow before"
        [attr.aria-label]="'button_back' | sotText"
        (click)="move(-1)"
      >
        <span inlineSVG="sot/backward.svg"></span>
      </button>
    }
    @if (hasMoreAfter()) {
      <button
        type="button"
        class="arrow after"
        [attr.aria-label]="'button_continue' | sotText"
        (click)="move(1)"
      >
        <span inlineSVG="sot/forward.svg"></span>
      </button>
    }
  `,
  styleUrl: './group-bar.component.scss',
})
export class GroupBarComponent {
  private readonly bar = viewChild.required<ElementRef<HTMLElement>>('bar');
  private readonly labels = viewChild.required<ElementRef<HTMLElement>>('labels');

  readonly groups = input.required<SOTItemGroupViewModel[]>();
  readonly activeId = input<number>();
  readonly chosen = output<SOTItemGroupViewModel>();

  protected readonly controlName = controlName;
  protected readonly hasMoreBefore = signal(false);
  protected readonly hasMoreAfter = signal(false);

  constructor() {
    const sizes = new ResizeObserver(() => this.checkEnds());
    // The elements can be read only after the first render. The labels are observed as well as the
    // bar, because other groups can change the width of the content while the bar keeps its size.
    afterNextRender(() =>
      [this.bar(), this.labels()].forEach(({ nativeElement }) => sizes.observe(nativeElement)),
    );
    inject(DestroyRef).onDestroy(() => sizes.disconnect());
  }

  protected checkEnds(): void {
    const { scrollLeft, clientWidth, scrollWidth } = this.bar().nativeElement;
    // Up to five pixels at either end count as none. With a bar of 600 and a content of 1000, the
    // arrow back shows above 5 and the arrow onward below 395.
    this.hasMoreBefore.set(scrollLeft > 5);
    this.hasMoreAfter.set(scrollLeft + clientWidth < scrollWidth - 5);
  }

  protected move(direction: 1 | -1): void {
    const bar = this.bar().nativeElement;
    // A bar 600 wide moves by 360, so 240 of what was seen stays in view. The browser stops at
    // both ends by itself, so no limit is needed.
    bar.scrollBy({ left: direction * bar.clientWidth * 0.6, behavior: 'smooth' });
  }
}
