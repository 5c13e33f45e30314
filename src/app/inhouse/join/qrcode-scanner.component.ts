/*
 * Scans in rounds for a table code or a group invitation. A round begins in scan, which on a phone
 * drives the environment's QRCodeScanner and elsewhere only raises isScanning; the text arrives in
 * scanDone, which sorts it with codeIn. Text, timeout, camera error and leaving all end the round
 * through stop, which raises the cycle number so that late answers are dropped. Once messages are
 * closed the next round starts, unless the guest is leaving or the component is gone.
 */
import { Component, inject, OnDestroy, OnInit, signal } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { whileInSight } from '../../core/views/while-in-sight';
import {
  WarningData,
  WarningDialogComponent,
} from '../../dialogs/generic/warning-dialog.component';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { CameraDecoderComponent } from './camera-decoder.component';
import { CodeOpener } from './code-opener';
import { codeIn, notReadable } from './scanned-text';

// In milliseconds.
const scanPatience = 30_000;
/** Milliseconds after which a guest who has not answered the camera prompt may type the code. */
const startPatience = 3000;
/** Milliseconds until the phone's camera picture is gone. */
const cameraRelease = 600;
/** Milliseconds before scanning again, since the camera still points at the rejected code. */
const rescanPause = 1500;

/** Reads a table's code, or the invitation to a group. */
@Component({
  selector: 'qd-qrcodescanner',
  imports: [
    CameraDecoderComponent,
    InlineSVGDirective,
    LangKeyDirective,
    SubheaderComponent,
    SwipeDirective,
  ],
  providers: [CodeOpener, OverlaySpinnerService],
  templateUrl: './qrcode-scanner.component.html',
  styleUrl: './qrcode-scanner.component.scss',
})
export class QrcodeScannerComponent implements OnInit, OnDestroy {
  private readonly log = inject(CoreLogService);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly opener = inject(CodeOpener);
  protected readonly language = inject(CoreLanguageService);

  protected readonly isMobile = this.environment.client.isMobile;
  protected readonly isGroupOrder = signal(false);
  protected readonly hasAccess = signal(true);
  protected readonly flashEnabled = signal(false);
  protected readonly isScanning = signal(false);
  protected readonly SwiperNavigateBack = injectSwipeBack(() => void this.handleNavigateBack());

  /**
   * Set only for a group order; navigateBack uses it to return to the page that creates the group
   * with the same table.
   */
  private tablecode?: string;
  /** Raised at each stop, so that the phone's answer to an earlier scan is ignored. */
  private cycle = 0;
  /**
   * Started only when the phone's picture is up, so the time spent in prepare and show does not
   * count against the guest.
   */
  private timeout?: ReturnType<typeof setTimeout>;
  /**
   * Defined exactly while this component shows the spinner, which keeps showing and hiding in
   * pairs however often cover and uncover are called.
   */
  private coverTimer?: ReturnType<typeof setTimeout>;
  /**
   * Up from the first step back until rescanPause after the navigation; meanwhile further steps
   * back and new rounds are ignored.
   */
  private isLeaving = false;
  /**
   * Never lowered again. The steps that resume after a wait look at it before they scan, warn or
   * navigate back.
   */
  private isGone = false;

  ngOnInit(): void {
    if (this.routerHelper.getRouteTargetData('isGroupOrder')) {
      this.isGroupOrder.set(true);
      this.tablecode = this.routerHelper.getRouteTargetData('tablecode');
    }
    // Needed for the browser, where scan does not cover the page itself; on a phone the second
    // call finds the timer set and does nothing.
    this.cover();
    this.scan();
  }

  ngOnDestroy(): void {
    // With the flag up, a scanDone or giveUp that is still waiting cannot start a new round when
    // it resumes.
    this.isGone = true;
    void this.stop();
  }

  protected async scanDone(text: string): Promise<void> {
    // Only the first text of a round counts: stop lowers isScanning before it awaits anything, so
    // a second report of the same code ends here.
    if (!this.isScanning()) {
      return;
    }
    void this.stop();
    const code = codeIn(text, this.isGroupOrder());
    // The type is tested and not the truth of the value, because codeIn can return an empty string
    // as a code.
    if (typeof code !== 'string') {
      this.openWarningDialog(code);
    } else if (this.isGroupOrder()) {
      this.routerHelper.setRouteTargetDataByKey('groupcode', code);
      // A refused or failed navigation becomes false, so the method carries on to the next round.
      // After a successful one the scanner's history entry is replaced, and a step back does not
      // lead here.
      await this.router.navigateByUrl('/groupOrderInvite', { replaceUrl: true }).catch(() => false);
    } else {
      await this.opener.open(code);
    }
    // The pause begins when the message is closed, so that the guest can turn to something else.
    await this.bottomSheet.whenClosed();
    // An app in the background is refused the camera.
    await firstValueFrom(whileInSight(rescanPause));
    // Another message may have come meanwhile.
    await this.bottomSheet.whenClosed();
    // Does nothing if the opened code has led away and destroyed the component, or if another
    // round is already running.
    this.scan();
  }

  /**
   * Ends the round without a dialog and without starting another one.
   */
  protected scanErrorHandler(error: unknown): void {
    this.log.error('QrcodeScannerComponent.scanErrorHandler', 'no camera', error);
    this.hasAccess.set(false);
    void this.stop();
  }

  protected async handleNavigateBack(): Promise<void> {
    if (this.isLeaving) {
      return;
    }
    this.isLeaving = true;
    // Awaited, unlike in scanDone, so that cameraRelease is counted from the moment the phone's
    // scanner has been destroyed.
    await this.stop();
    if (this.isMobile) {
      await CoreUtils.wait(cameraRelease);
    }
    // The guest may have reached another page during these waits; stepping back now would take
    // them away from it.
    if (!this.isGone) {
      this.navigateBack();
    }
  }

  protected turnOnFlashLight(): void {
    this.flashEnabled.set(true);
    // The scanner logs a failure.
    this.environment.QRCodeScanner?.enableLight().catch(() => undefined);
  }

  protected turnOffFlashLight(): void {
    this.flashEnabled.set(false);
    this.environment.QRCodeScanner?.disableLight().catch(() => undefined);
  }

  protected routeToManualQRCode(): void {
    void this.router.navigateByUrl('/qrcodeinput');
  }

  /**
   * Called when the phone's picture is up, by stop, and by the timer after 3 seconds at the
   * latest, so that an unanswered camera prompt does not keep the page covered.
   */
  protected uncover(): void {
    if (this.coverTimer !== undefined) {
      clearTimeout(this.coverTimer);
      this.coverTimer = undefined;
      this.overlay.HideLayoutSpinner();
    }
  }

  private cover(): void {
    if (this.coverTimer === undefined) {
      this.overlay.ShowLayoutSpinner();
      this.coverTimer = setTimeout(() => this.uncover(), startPatience);
    }
  }

  private scan(): void {
    if (this.isGone || this.isLeaving || this.isScanning()) {
      return;
    }
    // Raised before the phone's scanner is prepared, so a second call during that wait is turned
    // away above.
    this.isScanning.set(true);
    if (this.isMobile) {
      void this.scanMobileQRCode();
    }
  }

  private async scanMobileQRCode(): Promise<void> {
    // The number is copied before the first await. If the first round starts at 0 and the guest
    // steps back during prepare, stop raises the field to 1; 0 no longer matches, show is skipped
    // and the scanner is destroyed once more.
    const { cycle } = this;
    const scanner = this.environment.QRCodeScanner!;
    this.cover();
    try {
      await scanner.prepare();
      if (cycle === this.cycle) {
        await scanner.show();
      }
      // Asked again because the round can also be stopped while show is pending.
      if (cycle !== this.cycle) {
        // The scan was stopped during `prepare`, which has made the page transparent again.
        await scanner.destroy();
        return;
      }
      this.uncover();
      this.timeout = setTimeout(() => void this.giveUp(), scanPatience);
      const text = await scanner.scan();
      if (cycle === this.cycle) {
        void this.scanDone(text);
      }
    } catch (error) {
      // An error from a round that has been stopped is dropped; otherwise it would lower hasAccess
      // and end a newer round.
      if (cycle === this.cycle) {
        this.scanErrorHandler(error);
      }
    }
  }

  private async giveUp(): Promise<void> {
    await this.stop();
    // The guest can leave while stop is pending, and then neither the warning nor a new round is
    // wanted.
    if (!this.isGone && !this.isLeaving) {
      this.openWarningDialog(notReadable);
      await this.bottomSheet.whenClosed();
      this.scan();
    }
  }

  /** The torch goes out with the camera. */
  private async stop(): Promise<void> {
    // Everything before the destroy runs synchronously, so callers that do not await still find
    // the round outdated, the timer cleared and isScanning lowered.
    this.cycle++;
    clearTimeout(this.timeout);
    this.uncover();
    this.isScanning.set(false);
    this.flashEnabled.set(false);
    if (this.isMobile) {
      await this.environment.QRCodeScanner?.destroy();
    }
  }

  private openWarningDialog(data: WarningData): void {
    this.bottomSheet.open(WarningDialogComponent, { data, panelClass: SheetHeight.medium });
  }

  private navigateBack(): void {
    if (this.tablecode) {
      this.routerHelper.setRouteTargetDataByKey('tablecode', this.tablecode);
      void this.router.navigateByUrl('/groupOrderCreateGroup');
    } else {
      this.routerHelper.navigateBackSimple();
    }
    // The step back may be refused, or lead to this screen again.
    setTimeout(() => {
      // If the step back worked, isGone makes the following scan return at once; if it did not,
      // lowering the flag first is what lets scanning resume after 1.5 seconds.
      this.isLeaving = false;
      this.scan();
    }, rescanPause);
  }
}
