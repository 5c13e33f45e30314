/*
 * Draws one prepared GroupLine: course chips, name with details, count and sum. It changes nothing
 * itself: a tap only emits courseChosen, and the pressed chip moves when the parent passes in a
 * line with the new course. The chips need both a course other than 0 on the line and a list of
 * courses that is not empty. Course ids are converted to numbers before they are compared or
 * emitted.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { CoreLanguageService } from '../../core/language/core-language.service';
import type { MenuCourse } from '../../store/models/webshop-settings';
import { lineDetails } from '../../webshop/basket/basket-view-models';
import { WebshopService } from '../../webshop/order/webshop.service';
import type { GroupLine } from './group-lines';

/** One line of a member. Nothing but its course can be changed. */
@Component({
  selector: 'li[qd-groupline]',
  template: `
    @if (line().menucourse && courses().length) {
      <div class="courses" role="group" [attr.aria-label]="language.value('phWebshop_Item_Course')">
        @for (course of courses(); track course.id) {
          @let isChosen = +course.id === line().menucourse;
          <button
            type="button"
            class="qd-chip"
            [attr.aria-pressed]="isChosen"
            [disabled]="!canChoose()"
            (click)="courseChosen.emit(isChosen ? 0 : +course.id)"
          >
            {{ course.name }}
          </button>
        }
      </div>
    }
    <div class="name">
      <h3>{{ line().label }}</h3>
      @if (details(); as details) {
        <p>{{ details }}</p>
      }
    </div>
    <span class="count">{{ line().count }}x</span>
    <span class="sum">{{ webshop.formatCurrency(line().price) }}</span>
    <ng-content />
  `,
  styleUrl: './group-line.component.scss',
})
export class GroupLineComponent {
  protected readonly language = inject(CoreLanguageService);
  protected readonly webshop = inject(WebshopService);

  readonly line = input.required<GroupLine>();
  readonly courses = input.required<readonly MenuCourse[]>();
  /**
   * Unless the parent allows it, the chips are visible but disabled.
   */
  readonly canChoose = input(false);
  /** 0 for a tap on the chosen course. */
  readonly courseChosen = output<number>();

  /**
   * The arrow function keeps formatCurrency bound to its service. An empty result leaves out the
   * paragraph, since the template tests it for truth.
   */
  protected readonly details = computed(() =>
    lineDetails(this.language, (amount) => this.webshop.formatCurrency(amount), this.line()),
  );
}
