/*
 * Checks UserAddressService and BillingInfoService side by side against one faked settings record
 * and one faked User. The same field settings go through both services, which shows where their
 * rules for required lines differ. Further cases cover settings that cannot be read and what a
 * save hands to the backend.
 */
import { TestBed } from '@angular/core/testing';
import { CoreLogService } from '../../core/log/core-log.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { BillingInfoService } from './billing-info.service';
import { UserAddressService } from './user-address.service';

/**
 * The registry spy has to be in place before the services are injected, because they obtain their
 * settings store while they are constructed.
 */
function setUp(customer_input_fields: string, User = {}) {
  vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockReturnValue({
    GetObject: async () => ({ customer_input_fields }),
  } as never);
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreLogService, useValue: { error: vi.fn() } },
      { provide: ObjObsInjectHelper, useValue: { quendoServer: { User } } },
    ],
  });
  return [TestBed.inject(UserAddressService), TestBed.inject(BillingInfoService)] as const;
}

afterEach(() => vi.restoreAllMocks());

it('asks for a delivery what delivery uses, and for the bill every line', async () => {
  const services = setUp(
    JSON.stringify([
      { field: '31', usedDelivery: true, requiredDelivery: true },
      { field: '10', usedDelivery: true, requiredDelivery: true },
      { field: '5', usedDelivery: true, requiredPickUp: true },
      { field: '6', requiredDelivery: true },
      { field: '21' },
      { field: '6' },
    ]),
  );
  // A star marks a required line. Field '5' is required for pick-up only, so it reads 'co' for
  // delivery but 'co*' for billing. Field '6' comes twice and lacks usedDelivery, so delivery
  // drops it, while billing keeps one 'country' without a star, since the last entry requires
  // nothing.
  const [delivery, billing] = await Promise.all(
    services.map(async (service) =>
      (await service.getAddressInputFields()).map(
        ({ fieldName, isRequired }) => fieldName + (isRequired ? '*' : ''),
      ),
    ),
  );
  expect(delivery).toEqual(['city*', 'co']);
  expect(billing).toEqual(['city*', 'co*', 'country', 'addition']);
});

// '{' already fails in JSON.parse, whereas '{}' parses and fails only because an object has no
// filter method.
it.each(['', '{', '{}'])('fails on the settings "%s"', async (text) => {
  for (const service of setUp(text)) {
    await expect(service.getAddressInputFields()).rejects.toThrow();
  }
});

it('sends a cleared line as empty, leaves out the others, and needs no record afterwards', async () => {
  const SetCustomerFurtherAddressDataModel = vi.fn(async () => ({}));
  const GetUserInfo = () => Promise.reject(new Error('no answer'));
  const [addresses] = setUp('[]', { SetCustomerFurtherAddressDataModel, GetUserInfo });
  await addresses.saveCustomerDeliveryAddressDataModel({
    id: 'a1',
    co: ' Hof ',
    addition: undefined,
  });
  // toStrictEqual also tells a missing key from an undefined one: addition is present without a
  // value and is sent as '', while zip_code, city and country are not in the change at all.
  expect(SetCustomerFurtherAddressDataModel.mock.calls).toStrictEqual([
    ['a1', { AddresstypeID: 1, CusCo: 'Hof', Addition: '' }],
  ]);
});
