import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { provideDateFnsAdapter } from '@angular/material-date-fns-adapter';
import { MAT_DATE_LOCALE } from '@angular/material/core';
import { MatDatepickerModule } from '@angular/material/datepicker';
import { Router } from '@angular/router';
import { de } from 'date-fns/locale/de';
import Swiper from 'swiper';
import { A11y, EffectCoverflow, Pagination } from 'swiper/modules';
import type { SwiperOptions } from 'swiper/types';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { GlobalVariables } from './global-variables';
import { OnBoardingDetail, OnBoardingService } from './on-boarding.service';

/** Gets to know a new guest, card by card. Nothing that is entered leaves the screen. */
@Component({
  selector: 'onborarding',
  imports: [MatDatepickerModule, NgTemplateOutlet],
  providers: [
    provideDateFnsAdapter(DateFormatHelper.datePickerFormats()),
    { provide: MAT_DATE_LOCALE, useValue: de },
  ],
  templateUrl: './onboarding.component.html',
  styleUrl: './onboarding.component.scss',
  // The carousel brings elements of its own.
  encapsulation: ViewEncapsulation.None,
})
export class OnboardingComponent {
  private readonly router = inject(Router);
  private readonly globalVariables = inject(GlobalVariables);
  private readonly iosHelper = inject(IosHelperService);
  private readonly carousel = viewChild<ElementRef<HTMLElement>>('carousel');

  protected readonly onBoardingStepDetail = signal<OnBoardingDetail | undefined>(undefined);
  protected readonly selectedGenderValue = signal<number | undefined>(undefined);

  private readonly config: SwiperOptions = {
    modules: [A11y, EffectCoverflow, Pagination],
    pagination: { el: '.swiper-pagination', clickable: true },
    effect: 'coverflow',
    coverflowEffect: { rotate: 50, stretch: 20, depth: 10, modifier: 1, slideShadows: true },
  };

  constructor() {
    void inject(OnBoardingService)
      .GetOnBoardingDetail()
      .then((detail) => this.onBoardingStepDetail.set(detail));

    let swiper: Swiper | undefined;
    inject(DestroyRef).onDestroy(() => swiper?.destroy());
    afterRenderEffect(() => {
      const carousel = this.carousel();
      if (carousel) {
        swiper = new Swiper(carousel.nativeElement, this.config);
      }
    });
  }

  protected setLoginResolver(): void {
    this.globalVariables.isOnBoardingActive = false;
    void this.router.navigateByUrl('/login');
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
