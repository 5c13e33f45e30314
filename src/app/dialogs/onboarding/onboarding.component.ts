/*
 * Drives the introduction for new guests. The card content is loaded once on creation and put into
 * a signal, which the template reads. The remaining methods react to the guest: two leave for
 * another page, and two deal with the keyboard and the web view. View encapsulation is off, so the
 * component's styles apply to the whole document.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { MatDatepickerModule } from '@angular/material/datepicker';
import { Router } from '@angular/router';
import { LoginDialogTab } from '../../core/enumerations';
import { datePickerProviders } from '../../core/utilities/date-adapter';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { GlobalVariables } from './global-variables';
import { OnBoardingDetail, OnBoardingService } from './on-boarding.service';
import { CarouselComponent } from '../../core/widgets/carousel.component';

/** Gets to know a new guest, card by card. Nothing that is entered leaves the screen. */
@Component({
  selector: 'onborarding',
  imports: [CarouselComponent, MatDatepickerModule, NgTemplateOutlet],
  providers: [datePickerProviders],
  templateUrl: './onboarding.component.html',
  styleUrl: './onboarding.component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class OnboardingComponent {
  private readonly router = inject(Router);
  private readonly globalVariables = inject(GlobalVariables);
  private readonly iosHelper = inject(IosHelperService);

  /**
   * Undefined until the promise of the service has resolved, even though its data is local, so the
   * template has to cope with a first pass without content.
   */
  protected readonly onBoardingStepDetail = signal<OnBoardingDetail | undefined>(undefined);
  protected readonly selectedGenderValue = signal<number | undefined>(undefined);

  constructor() {
    // inject() works only in an injection context, so it is called directly in the constructor and
    // not inside the callback.
    void inject(OnBoardingService)
      .GetOnBoardingDetail()
      .then((detail) => this.onBoardingStepDetail.set(detail));
  }

  protected setLoginResolver(): void {
    this.globalVariables.isOnBoardingActive = false;
    // The tab travels as navigation info, which belongs to this one navigation and is not kept in
    // the browser history.
    void this.router.navigateByUrl('/registration', { info: { tabIndex: LoginDialogTab.Login } });
  }

  protected navigateToHome(): void {
    void this.router.navigateByUrl('/');
  }

  /** Closes the keyboard on the screen. */
  protected hideKeyboardOnEnter(field: HTMLInputElement): void {
    field.blur();
  }

  protected setWebView(): void {
    this.iosHelper.setWebviewAfterBlur();
  }
}
