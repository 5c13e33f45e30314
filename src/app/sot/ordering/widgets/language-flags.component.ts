/*
 * Draws the flags from the service's settings and marks the current language for the eye and for
 * screen readers. A touch changes the language in the service first and then tells the parent.
 */
import { Component, inject, output } from '@angular/core';
import { SOTService } from '../../service/sot.service';

/** One flag for each language of the location; a touch switches to it. */
@Component({
  selector: 'sot-language-flags',
  template: `
    @for (key of sot.GetSettings().languages; track key) {
      @let active = key === sot.GetCurrentLanguage();
      <button
        type="button"
        class="btn lang"
        [class.active]="active"
        [attr.aria-pressed]="active"
        (click)="chooseLanguage(key)"
      >
        <img [src]="'./assets/core/sot/lang/' + key + '.jpg'" [alt]="nameOf(key)" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: var(--space-4);
    }
  `,
})
export class LanguageFlagsComponent {
  protected readonly sot = inject(SOTService);

  /**
   * Emitted for the active language too, so a parent can close its panel on any touch.
   */
  readonly chosen = output<void>();

  protected chooseLanguage(key: string): void {
    this.sot.ChangeLanguage(key);
    this.chosen.emit();
  }

  /**
   * Names a language in itself: 'de' gives 'Deutsch'. A malformed key makes Intl throw, and the
   * key itself is then shown.
   */
  protected nameOf(key: string): string {
    try {
      return new Intl.DisplayNames(key, { type: 'language' }).of(key) ?? key;
    } catch {
      return key;
    }
  }
}
