/*
 * Turns the action types of a location into a row of icon buttons. The template looks up each type
 * in the signs table, which supplies the picture, the spoken name and the handler, and passes the
 * location to the latter two. The handlers hand the work on to the contact service.
 */
import { Component, inject, input } from '@angular/core';
import { LocationActionType } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LocationContactService } from '../data/location-contact.service';
import { LocationViewModel } from '../data/location-view-models';

/** Round signs to call a location, to go there, to write to it and to reserve a table. */
@Component({
  selector: 'qd-customAction',
  imports: [InlineSVGDirective],
  template: `
    @for (action of actionData().locationActions; track action) {
      @let sign = signs[action];
      <button
        type="button"
        class="qd-icon-button"
        [attr.aria-label]="sign.name(actionData())"
        (click)="sign.open(actionData())"
      >
        <span [inlineSVG]="sign.icon"></span>
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      justify-content: space-around;

      &:has(:nth-child(3)) {
        justify-content: space-between;
      }
    }
    button {
      background: var(--brand-page);
    }
  `,
})
export class CustomActionComponent {
  private readonly contact = inject(LocationContactService);
  private readonly language = inject(CoreLanguageService);

  readonly actionData = input.required<LocationViewModel>();

  /**
   * The Record type demands an entry for each member of LocationActionType, so a new member does
   * not compile until it has a sign here. The template relies on this and looks up without a
   * check.
   */
  protected readonly signs: Record<
    LocationActionType,
    {
      icon: string;
      /**
       * Becomes the button's aria-label, as the button itself holds nothing but a picture.
       */
      name: (location: LocationViewModel) => string;
      open: (location: LocationViewModel) => void;
    }
  > = {
    [LocationActionType.callAction]: {
      icon: 'local_phone.svg',
      // The number itself is the label, so a screen reader tells which number is called; the mail
      // address below works the same way.
      name: ({ phone_no }) => phone_no,
      open: (location) => this.contact.onPhoneCallAction(location),
    },
    [LocationActionType.directionAction]: {
      icon: 'directions.svg',
      // Looked up when the template asks, not when the table is built, so the text need not be
      // known at construction.
      name: () => this.language.value('phLocationDetail_Route'),
      open: (location) => this.contact.onDirectionRequest(location),
    },
    [LocationActionType.emailAction]: {
      icon: 'mail_outline.svg',
      name: ({ mail }) => mail,
      open: (location) => this.contact.openEMailApp(location),
    },
    [LocationActionType.reservationAction]: {
      icon: 'reservation.svg',
      name: () => this.language.value('phLocationDetail_Reservation'),
      open: (location) => this.contact.openReservation(location),
    },
  };
}
