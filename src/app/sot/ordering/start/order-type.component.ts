/*
 * Offers one button for each order type that the settings allow, and language flags if there is a
 * choice of languages. A touch on a tile passes its order type to the service, which leads on to
 * the menu. Settings are read once when the screen is made, while the flags component asks the
 * service itself.
 */
import { Component, inject } from '@angular/core';
import { Ordertype } from '../../../core/enumerations';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { CoreImageDirective } from '../../../core/pictures/core-image.directive';
import { SOTService } from '../../service/sot.service';
import { LanguageFlagsComponent } from '../widgets/language-flags.component';

/** Where every order begins: eat in or take away, and in which language. */
@Component({
  selector: 'sot-ordertype',
  imports: [CoreImageDirective, InlineSVGDirective, LangKeyDirective, LanguageFlagsComponent],
  template: `
    <header class="sot-dark">
      <h1 langkey="ordertype_title"></h1>
      @if (settings.has_logo_image) {
        <img class="qd_image" loading="eager" [src]="settings.logo_image_path" alt="" />
      }
    </header>
    <div class="sot-page">
      <h2 class="question" langkey="ordertype_select"></h2>
      <div class="tiles">
        @if (settings.allow_in_house) {
          <button type="button" class="box inhouse" (click)="chooseOrderTypeInHouse()">
            <span class="box-icon" inlineSVG="sot/in_house.svg"></span>
            <span langkey="ordertype_inhouse"></span>
          </button>
        }
        @if (settings.allow_pickup) {
          <button type="button" class="box takeaway" (click)="chooseOrderTypePickup()">
            <span class="box-icon" inlineSVG="sot/pickup.svg"></span>
            <span langkey="ordertype_takeaway"></span>
          </button>
        }
      </div>
    </div>
    @if (allow_langauge_select) {
      <footer>
        <h2>{{ languageText }}</h2>
        <sot-language-flags />
      </footer>
    }
  `,
  styleUrl: './order-type.component.scss',
})
export class OrderTypeComponent {
  private readonly sot = inject(SOTService);

  /**
   * The fields below are derived from this one while the component is built, so it must stay after
   * the service and before them.
   */
  protected readonly settings = this.sot.GetSettings();
  protected readonly allow_langauge_select = this.settings.languages.length > 1;
  /**
   * Asks for the same key in each language and joins the answers in the settings' order, so a
   * guest finds a familiar word whichever language is active. Two languages give two words with
   * one slash between them.
   */
  protected readonly languageText = this.settings.languages
    .map((language) => this.sot.TranslateKeyToLanguage(language, 'button_language'))
    .join(' / ');

  protected chooseOrderTypeInHouse(): void {
    void this.sot.GoToMenu(Ordertype.inHouse);
  }

  protected chooseOrderTypePickup(): void {
    void this.sot.GoToMenu(Ordertype.pickup);
  }
}
