/*
 * Draws one button for each listed screen, followed by fixed buttons that register, unregister and
 * send test messages by push and SMS. The screen buttons go through the router, while the message
 * buttons call the injected tests directly. The SMS number is kept in no field: the template reads
 * it from the input at the moment of the click.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { MessageDeliveryTests } from './message-delivery-tests';

/** For developers: the drawer's shortcuts and message tests in builds that are not for guests. */
@Component({
  selector: 'qd-debugentries',
  template: `
    @for (entry of screens; track entry.name) {
      <button type="button" (click)="open(entry.address)">{{ entry.name }}</button>
    }
    <button type="button" (click)="tests.registerPushNotification()">RegisterPushMsg</button>
    <button type="button" (click)="tests.unregisterPushNotification()">UnregisterPushMsg</button>
    <button type="button" (click)="tests.sendPushNotification()">SendPushMsg</button>
    <input #number id="smsnumber" class="qd-input-text" placeholder="SMS Number" />
    <button type="button" (click)="tests.registerSMSNotification(number.value)">
      RegisterSMSMsg
    </button>
    <button type="button" (click)="tests.unregisterSMSNotification()">UnregisterSMSMsg</button>
    <button type="button" (click)="tests.sendSMSNotification()">SendSMSMsg</button>
  `,
  styles: `
    button {
      display: block;
      width: 100%;
      min-height: var(--touch);
      padding: 0 var(--space-6);
      border: 0;
      background: none;
      font: var(--type-note);
      text-align: start;
    }
  `,
})
export class DebugEntriesComponent {
  private readonly router = inject(Router);
  protected readonly tests = inject(MessageDeliveryTests);

  /**
   * The name is both the label and the track key of the loop, so two entries should not share one.
   * The address goes to the router as it stands and is taken from the root, whatever screen is
   * open.
   */
  protected readonly screens = [
    { name: 'Debug View', address: '/debugview' },
    { name: 'registrationdata', address: '/registrationdata' },
    { name: 'qrcodescanner', address: '/qrcodescanner' },
    { name: 'Checkout', address: '/checkout' },
    { name: 'menuserviceselection', address: '/menuservice' },
    { name: 'menulocation', address: '/menulocation' },
    { name: 'webshop', address: '/webshop' },
  ];

  protected open(address: string): void {
    void this.router.navigateByUrl(address);
  }
}
