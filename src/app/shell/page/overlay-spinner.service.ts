/*
 * Keeps one CDK overlay per service instance and counts the callers that want it, so overlapping
 * loads share a single spinner. The first show attaches it with a light backdrop, and a timer
 * darkens it if the load goes on. The last hide removes it, at once or after the dark layer has
 * stood for its minimum time. The counter and the dark layer's start time decide together when
 * removal happens.
 */
import {
  createGlobalPositionStrategy,
  createOverlayRef,
  OverlayConfig,
  OverlayRef,
} from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import { Component, inject, Injectable, Injector } from '@angular/core';
import { Subject } from 'rxjs';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { localised } from '../../core/language/current-locale';
import { productFeatures } from '../../core/product-features';

export type OverlaySettings = Pick<OverlayConfig, 'hasBackdrop' | 'backdropClass' | 'panelClass'>;

/**
 * Milliseconds. A load that ends after 200 never turns dark, because its removal clears the timer
 * first.
 */
const darkAfter = 300;
const darkAtLeast = 2000;

@Component({
  selector: 'overlayspinner',
  template: `<div class="qd-spinner" role="progressbar" [attr.aria-label]="label"></div>`,
})
export class OverlaySpinnerComponent {
  /** A kiosk has only its location's texts. */
  protected readonly label = productFeatures().kiosk
    ? localised('Bitte warten', 'Please wait')
    : inject(CoreLanguageService).value('phAccessibility_Loading');
}

/**
 * Covers the app while a screen loads. Every screen provides its own; shows and hides come in
 * pairs, which `during` takes care of.
 */
@Injectable()
export class OverlaySpinnerService {
  private readonly injector = inject(Injector);
  private readonly removed = new Subject<void>();
  private overlayRef?: OverlayRef;
  private overlayCallerCounter = 0;
  /**
   * Undefined while the layer is still light, which lets the last hide remove it without waiting.
   */
  private darkLayerStart?: number;
  private darkTimer?: ReturnType<typeof setTimeout>;

  /** Emits each time the overlay is removed. */
  readonly InitialLoadObserver = this.removed.asObservable();

  async during<T>(work: Promise<T>): Promise<T> {
    // The work is already running when it is passed in. The `finally` also runs when it fails, so
    // the counter goes down again and the error still reaches the caller.
    this.ShowLayoutSpinner();
    try {
      return await work;
    } finally {
      this.HideLayoutSpinner();
    }
  }

  /** The settings count only at the first call. */
  ShowLayoutSpinner(settings?: OverlaySettings): void {
    this.overlayCallerCounter++;
    const overlay = (this.overlayRef ??= this.createOverlay(settings));
    // Attached means that another load is running or a removal is waiting. The timer and the dark
    // start then carry on, and the raised counter holds off the removal.
    if (overlay.hasAttached()) {
      return;
    }
    overlay.attach(new ComponentPortal(OverlaySpinnerComponent));
    this.darkTimer = setTimeout(() => {
      this.darkLayerStart = Date.now();
      // `replace` changes nothing when the settings brought another backdrop class.
      overlay.backdropElement?.classList.replace('overlay-light-backdrop', 'overlay-dark-backdrop');
      overlay.addPanelClass('overlay-show-spinner-panel');
    }, darkAfter);
  }

  HideLayoutSpinner(): void {
    if (this.overlayCallerCounter === 0) {
      return;
    }
    this.overlayCallerCounter--;
    if (this.overlayCallerCounter > 0) {
      return;
    }
    // Dark for 500 ms, the layer stays another 1500; never darkened, it counts as Infinity and
    // goes at once.
    const darkFor = this.darkLayerStart === undefined ? Infinity : Date.now() - this.darkLayerStart;
    if (darkFor >= darkAtLeast || this.isUnseen()) {
      this.remove();
    } else {
      setTimeout(() => this.remove(), darkAtLeast - darkFor);
    }
  }

  private createOverlay(settings?: OverlaySettings): OverlayRef {
    return createOverlayRef(this.injector, {
      hasBackdrop: true,
      backdropClass: 'overlay-light-backdrop',
      panelClass: 'overlay-hide-spinner-panel',
      ...settings,
      positionStrategy: createGlobalPositionStrategy(this.injector)
        .centerHorizontally()
        .centerVertically(),
    });
  }

  /** The overlay is not visible beneath the cookie banner. */
  private isUnseen(): boolean {
    const backdrop = this.overlayRef?.backdropElement;
    return !!backdrop && getComputedStyle(backdrop).display === 'none';
  }

  /** Another load may have begun while the removal waited. */
  private remove(): void {
    // Two removals can be waiting at the same time; the second finds nothing attached, so
    // `removed` emits once.
    if (this.overlayCallerCounter > 0 || !this.overlayRef?.hasAttached()) {
      return;
    }
    clearTimeout(this.darkTimer);
    this.darkLayerStart = undefined;
    // The added class would stay on the pane after detaching and show the next load's spinner from
    // the start.
    this.overlayRef.removePanelClass('overlay-show-spinner-panel');
    this.overlayRef.detach();
    this.removed.next();
  }
}
