/*
 * Checks that CheckoutService turns a clear refusal into a CheckoutRefusal with a notice, and any
 * other failed reply in the table into a different outcome without one. Each case feeds one reply
 * through a stubbed RequestService into MakePaymentOnServer.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { ErrorNotice } from '../../core/http/error-notice';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import type { AddPurchaseOrderDataModel } from '../../webshop/rules/purchase-order';
import { CheckoutRefusal, CheckoutService } from './checkout.service';
import { SentOrders } from './sent-orders';

/** As the `qd_error_code` of a reply without a code of the backend's own. */
const noCode = 100;

// Status 500 stands on both sides, so the status alone does not decide. In these rows the refusals
// are those whose qd_error_code is not 100.
it.each([
  ['the backend refuses', 409, 0, true],
  ['the backend names its own failure', 500, 0, true],
  ['the backend breaks down', 500, noCode, false],
  ['a gateway gets no sound answer', 502, noCode, false],
  ['a gateway waits in vain', 504, noCode, false],
  ['the success cannot be read', 200, noCode, false],
])('tells a refusal from a lost answer when %s', async (_, status, qd_error_code, isRefused) => {
  const HttpResponse = { status, qd_error_code, code: status, codeText: 'No' };
  // Resolves instead of rejecting: the failure lies in OK being false.
  const RequestService = async () => ({ OK: false, HttpResponse });
  const show = vi.fn();
  const log = { error: vi.fn(), debug: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment: { client: {} } } },
      { provide: CoreLanguageService, useValue: { getCurrentLanguage: () => 'de' } },
      { provide: CoreLogService, useValue: log },
      { provide: ErrorNotice, useValue: { show } },
      { provide: ObjObsInjectHelper, useValue: { quendoServer: { Api: { RequestService } } } },
      { provide: Router, useValue: {} },
      { provide: RouterHelperService, useValue: {} },
      { provide: SentOrders, useValue: {} },
    ],
  });
  const order = {} as AddPurchaseOrderDataModel;
  const payment = TestBed.inject(CheckoutService).MakePaymentOnServer('tr_cash', order, null, null);
  // Turns the rejection into a value that can be examined.
  const error = await payment.catch((reason: unknown) => reason);
  // Both facts are compared together, so a refusal must be shown exactly once and a lost answer
  // not at all.
  expect([error instanceof CheckoutRefusal, show.mock.calls.length]).toEqual([
    isRefused,
    isRefused ? 1 : 0,
  ]);
});
