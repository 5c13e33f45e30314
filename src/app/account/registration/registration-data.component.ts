/*
 * Collects a first name and at least one location, saves both, and then asks whether the
 * registration is confirmed before moving on. The step is open only while Auth.IsCustomer holds;
 * load then fetches the settings and the locations, and offer preselects from them. The location
 * dialog works on that list, and its answer replaces likedLocationIds, on which the button label
 * and canRegister depend. Leaving early ends the session and tries to start an anonymous one.
 */
import { Component, computed, inject, OnInit, signal } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CustomInputComponent } from '../../core/widgets/custom-input.component';
import { ErrorValidationComponent } from '../../core/widgets/error-validation.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import type { LocationViewModel } from '../../locations/data/location-view-models';
import { LocationService } from '../../locations/data/location.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import type { SettingRegistrationDataViewModel } from '../../store/models/settings';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { SettingsService } from '../../store/settings.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { FormState, textControl } from '../parts/form-state';
import { ScreenAction } from '../../shell/page/screen-action';
import { RegistrationDataService } from './registration-data.service';
import {
  LocationDialogData,
  RegistrationLocationDialogComponent,
} from './registration-location-dialog.component';
import { ShareDataService } from './share-data.service';
import { injectBackToSignIn } from './sign-in-tab';

/** The last step of the registration: a first name and the favourite locations. */
@Component({
  selector: 'registerationData',
  imports: [
    CustomInputComponent,
    ErrorValidationComponent,
    InlineSVGDirective,
    LangKeyDirective,
    ReactiveFormsModule,
    SubheaderComponent,
  ],
  providers: [OverlaySpinnerService],
  templateUrl: './registration-data.component.html',
  styles: `
    @use '../parts/screen';

    h2 {
      margin-top: var(--space-4);
      font: var(--type-label);
    }
  `,
})
export class RegistrationDataComponent implements OnInit {
  private readonly router = inject(Router);
  private readonly language = inject(CoreLanguageService);
  private readonly snackBar = inject(SnackBarService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly auth = inject(ObjObsInjectHelper).quendoServer.Auth;
  private readonly settings = inject(SettingsService);
  private readonly locationService = inject(LocationService);
  private readonly userHelper = inject(UserHelperService);
  private readonly registrationData = inject(RegistrationDataService);
  private readonly shareData = inject(ShareDataService);
  private readonly backToSignIn = injectBackToSignIn();
  private readonly action = new ScreenAction();
  /**
   * Read during construction because ngOnInit resets the shared data. The || also replaces an
   * empty string by the profile page.
   */
  private readonly returnUrl = this.shareData.getSharedDateByKey('returnUrl') || '/userprofile';

  protected readonly registrationDataForm = new FormGroup({ customerFirstName: textControl() });
  protected readonly state = new FormState(this.registrationDataForm);
  protected readonly settingViewModel = signal<SettingRegistrationDataViewModel | null>(null);
  protected readonly locations = signal<LocationViewModel[]>([]);
  /**
   * Holds tes_cus_nr values, the same numbers the dialog answers and setUserInfo saves.
   */
  protected readonly likedLocationIds = signal<number[]>([]);
  protected readonly isSubmitted = signal(false);

  /**
   * No choice shows the plain prompt, 1 gives '1' with the singular text, and 3 gives '3' with the
   * plural text.
   */
  protected readonly locationLabel = computed(() => {
    const count = this.likedLocationIds().length;
    if (!count) {
      return this.language.value('phRegistrationData_Location_Button');
    }
    const key =
      count > 1
        ? 'phRegistrationData_MultipleSelectedLocation_Button'
        : 'phRegistrationData_SelectedLocation_Button';
    return `${count} ${this.language.value(key)}`;
  });

  /**
   * The locations are not part of the form group, so a valid form alone is not enough.
   */
  protected get canRegister(): boolean {
    return this.state.valid && this.likedLocationIds().length > 0;
  }

  ngOnInit(): void {
    this.shareData.resetSharedData();
    // Without a customer nothing is loaded, and the guest goes back to the sign-in.
    if (this.auth.IsCustomer) {
      void this.action.run(
        () => this.load(),
        (locations) => this.offer(locations),
      );
    } else {
      this.backToSignIn();
    }
  }

  protected async openLocationModal(): Promise<void> {
    // The dialog starts from the current choice. With registered set to false it ranks by
    // selection only and ignores earlier likes.
    const chosen = await this.bottomSheet.ask<LocationDialogData, number[]>(
      RegistrationLocationDialogComponent,
      {
        data: {
          locationIds: this.likedLocationIds(),
          registered: false,
          locationData: this.locations(),
        },
      },
    );
    // Closing the sheet without confirming gives no array and keeps the choice. An empty array is
    // truthy, so confirming with nothing selected does clear it.
    if (chosen) {
      this.likedLocationIds.set(chosen);
    }
  }

  protected async setUserInfo(): Promise<void> {
    // An incomplete entry stops here: nothing is saved, and the messages show what is still
    // needed.
    if (!this.canRegister) {
      this.isSubmitted.set(true);
      return this.state.showMessages();
    }
    // The assertion relies on the canRegister check above. Surrounding spaces are cut before
    // saving.
    const firstName = this.registrationDataForm.value.customerFirstName!.trim();
    await this.action.run(
      async () => {
        // The save is awaited before the confirmation is asked for. If it fails, the rejection
        // skips the question, and the account is not reported as registered.
        await this.registrationData.setUserInfo(firstName, this.likedLocationIds());
        return this.userHelper.IsRegistrationConfirmed(true);
      },
      (isRegistered) => (isRegistered ? this.finish() : this.action.showRefusal()),
    );
  }

  /** Leaving this step signs the guest out, unless the registration is complete. */
  protected navigateBack(): Promise<void> {
    return this.action.run(
      async () => {
        // A completed registration keeps its session; going back then only changes the page.
        if (this.userHelper.IsRegistered) {
          return;
        }
        // The sign-out is awaited first, so that the anonymous sign-in does not overlap with it.
        // Each call has its own catch: a failed sign-out shows a message and the anonymous sign-in
        // is still tried, while a failure of the latter stays silent.
        await this.auth.SignOut().catch(() => this.snackBar.showFailure());
        await this.auth.SignInAnonymousOrNobodyIfNeed().catch(() => undefined);
      },
      () => this.router.navigateByUrl('/'),
    );
  }

  private async load(): Promise<LocationViewModel[]> {
    // The settings are awaited first, so a failure there means that the locations are not
    // requested.
    this.settingViewModel.set(await this.settings.GetSettingRegistrationDataViewModel());
    return this.locationService.GetLocationViewModel(false);
  }

  /** A single location needs no choice. */
  private offer(locations: LocationViewModel[]): void {
    // An empty list still runs through the lines below. It leaves no location chosen, so
    // canRegister stays false.
    if (!locations.length) {
      this.snackBar.showFailure();
    }
    // With one location it is chosen even without a like. With three of which one is liked, only
    // that one is.
    const chosen = locations.filter(({ like }) => like || locations.length === 1);
    this.locations.set(locations);
    this.likedLocationIds.set(chosen.map(({ tes_cus_nr }) => tes_cus_nr));
  }

  /** Replaces this step in the history, so that going back does not show the form again. */
  private finish(): Promise<boolean> {
    // Called only after a confirmed registration, so the success message does not appear for a
    // mere save.
    this.action.showSuccess();
    return this.router.navigateByUrl(this.returnUrl, { replaceUrl: true });
  }
}
