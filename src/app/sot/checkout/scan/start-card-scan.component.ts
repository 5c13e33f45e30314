/*
 * Has a card read before the guest orders and opens the menu once that works. The scan is
 * requested as the page is created; an unreadable card brings a notice and then another scan, and
 * going back cancels the scan and returns to the choice of order type.
 */
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { CoreImageDirective } from '../../../core/pictures/core-image.directive';
import { BackButtonComponent } from '../../ordering/widgets/back-button.component';
import { SOTService } from '../../service/sot.service';
import { InstructionComponent } from './instruction.component';
import { injectScan } from './scan';

/** Asks for the operation card before the menu. */
@Component({
  selector: 'sot-startcardscan',
  imports: [BackButtonComponent, CoreImageDirective, InstructionComponent, LangKeyDirective],
  host: { class: 'sot-screen' },
  template: `
    <header class="sot-dark">
      <sot-backbtn (click)="back()" />
      <h1 langkey="ordertype_title"></h1>
      @if (settings.has_logo_image) {
        <img class="qd_image" loading="eager" [src]="settings.logo_image_path" alt="" />
      }
    </header>
    <div class="sot-page">
      <sot-instruction icon="sot/cardscan.svg" textKey="process_start_card_scann_text">
        <h2 langkey="process_start_card_scann"></h2>
      </sot-instruction>
    </div>
  `,
  styles: `
    header {
      position: relative;
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: var(--space-4);
      height: 25%;
      border-radius: 0 0 var(--corner-large) var(--corner-large);
      text-align: center;
    }
    sot-backbtn {
      position: absolute;
      inset: var(--space-2) auto auto 0;
      --app-ink-soft: var(--brand-on-frame);
    }
    img {
      width: 60%;
      height: 42%;
      object-fit: contain;
    }
    h2 {
      font: var(--type-hero);
    }
  `,
})
export class StartCardScanComponent {
  private readonly sot = inject(SOTService);
  /**
   * Set up as a field because injectScan calls inject and so needs an injection context. The field
   * for the service has to stay above it, since its event stream is read here.
   */
  private readonly scan = injectScan('card', this.sot.evScanCardDone, (isRead) =>
    this.cardScanned(isRead),
  );

  protected readonly settings = this.sot.GetSettings();

  protected back(): void {
    // Ends the waiting before the page changes.
    this.scan.cancel();
    this.sot.GoToOrdertype();
  }

  private cardScanned(isRead: boolean): void {
    if (isRead) {
      // Any readable card will do here: unlike the scan before payment, nothing is compared with
      // an earlier card.
      void this.sot.GoToMenu();
    } else {
      // The dialog function is passed on, not called, because askAfter gives it the callback for
      // the next scan. If the notice can't open, the scan is requested at once.
      this.scan.askAfter(this.sot.OpenCardCouldNotBeReadDialog);
    }
  }
}
