/*
 * Tests the birth date and field rules on their own, then the customer step as a whole against a
 * demo shop with a delivery to 10115. The whole-step tests go through `open`, which prepares shop,
 * customer and order before it creates the component and returns helpers that act on the page like
 * a guest. They check what the order holds and which flags `onContinue` has sent. The shop is made
 * anew for each test and closed after it.
 */
import { TestBed } from '@angular/core/testing';
import { DemoShop } from '../../../testing/demo-shop';
import { InputFieldType, WebShopMode } from '../../core/enumerations';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { LocationService } from '../../locations/data/location.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ScrollHelper } from '../../shell/routing/scroll-helper';
import type { DeliveryCountry } from '../../store/models/webshop-settings';
import { UserHelperService } from '../../store/user/user-helper.service';
import { OrderState } from '../order/order-state';
import { CustomerDataComponent } from './customer-data.component';
import { birthDateOf, invalidFields, readBirthDate } from './customer-form';

/**
 * Splits at the dots and keeps empty parts: ".05.1990" has the day "", and ".." has three empty
 * parts.
 */
const dateOf = (text: string) => {
  const [day, month, year] = text.split('.');
  return { day, month, year };
};

// 2000 is a leap year and 2001 is not. A missing day becomes 0 and is invalid, whereas three empty
// parts mean that nothing was typed.
it.each([
  ['29.02.2000', 20000229],
  ['1.1.2999', 29990101],
  ['29.02.2001', null],
  ['31.12.1899', null],
  ['.05.1990', null],
  ['..', undefined],
])('reads the birth date %s', (text, ymd) => {
  expect(readBirthDate(dateOf(text))).toBe(ymd);
});

it('shows a stored birth date with two digits', () => {
  expect(birthDateOf(19930604)).toEqual(dateOf('04.06.1993'));
});

// Covers the edges: an empty optional field is valid, blanks do not fill a required one, 41
// characters are too many for the street, and a year needs four digits even when the date is
// optional.
it.each([
  ['email', false, '', true],
  ['email', false, 'emma@', false],
  ['email', true, 'emma@post.example', true],
  ['name', true, '  ', false],
  ['address', false, 'x'.repeat(41), false],
  ['bday_ymd', false, '..', true],
  ['bday_ymd', false, '01.02.93', false],
  ['bday_ymd', true, '.02.1993', false],
])('%s, required %s: %j is valid: %s', (fieldName, isRequired, text, isValid) => {
  const isDate = fieldName === 'bday_ymd';
  const fieldType = isDate ? InputFieldType.date : InputFieldType.text;
  const fields = [{ fieldName, isRequired, fieldType }];
  // Only a date field gets the third argument; its text in the record is not looked at.
  const invalid = invalidFields(fields, { [fieldName]: text }, isDate ? dateOf(text) : undefined);
  expect(invalid).toEqual(isValid ? [] : [fieldName]);
});

describe('the step, for a delivery to 10115', () => {
  // The numbers by which the shop settings refer to these fields.
  const [fname, name, street, zip, city] = [4, 3, 7, 9, 10];
  // Has no zip code, so that each test can place her at the destination or away from it.
  const emma = { loaded: true, fname: 'Emma', name: 'Lind', address: 'Weg 1', city: 'Berlin' };
  let shop: DemoShop;

  beforeEach(() => (shop = new DemoShop()));
  afterEach(() => shop.close());

  // Settings and customer have to be in place before the shop opens, and mode, location and zip
  // code before the component is created, since its constructor already reads the order.
  async function open(fields: number[], customer?: object) {
    const settings = fields.map((field) => ({ field, type: 'text', used: true, required: true }));
    const [, delivery] = shop.company.settings['ordertypes'] as Record<string, unknown>[];
    delivery['customer_input_fields'] = JSON.stringify(settings);
    shop.customer.record = customer;
    // The icon promise never settles, so no icon is loaded or drawn during the tests.
    TestBed.configureTestingModule({
      providers: [
        { provide: IconCacheService, useValue: { getSVG: () => new Promise(() => {}) } },
        { provide: RouterHelperService, useValue: {} },
        { provide: ScrollHelper, useValue: { ScrollElementToTop: () => {} } },
      ],
    });
    const order = await shop.open();
    TestBed.inject(UserHelperService).SetIsRegistered(!!customer);
    // Keeps the confirmed data from being written to the account.
    vi.spyOn(order, 'setCustomerMainAddressDataModel').mockReturnValue();
    await order.setServiceMode(WebShopMode.Delivery);
    const locations = TestBed.inject(LocationService);
    const location = await locations.GetWebshopLocationInfoViewModel(WebShopMode.Delivery, 101);
    await order.setServiceLocationInfo(location, '10115');

    const screen = TestBed.createComponent(CustomerDataComponent);
    const element: HTMLElement = screen.nativeElement;
    const continued: boolean[] = [];
    screen.componentInstance.onContinue.subscribe((flag) => continued.push(flag));
    // Looks the input up on each call, because the inputs change with the stage and the order
    // type.
    const field = (name: string) => element.querySelector<HTMLInputElement>(`[name=${name}]`);
    const tap = async (selector: string) => {
      element.querySelector<HTMLElement>(selector)!.click();
      await screen.whenStable();
    };
    const type = async (values: Record<string, string>) => {
      for (const [name, value] of Object.entries(values)) {
        // Setting a value from code fires no event, so the one the component listens to is sent by
        // hand.
        Object.assign(field(name)!, { value }).dispatchEvent(new Event('input'));
      }
      await screen.whenStable();
    };
    const goOn = () => tap('[type=submit]');
    const goBack = () => {
      screen.componentInstance.toggleBillingInfo(true);
      return screen.whenStable();
    };
    await screen.whenStable();
    return { order, element, continued, field, tap, type, goOn, goBack };
  }

  it('shows a guest what is missing, and stops an address outside the area', async () => {
    // With a city on the area the zip code alone no longer suffices: Bonn with 10115 is refused,
    // and "berlin" passes despite its lower case.
    shop.company.locations[0].delivery_areas[0].city = 'Berlin';
    const { continued, field, type, goOn } = await open([name, street, zip, city]);
    expect(field('zip_code')).toMatchObject({ value: '10115', disabled: true });
    await type({ address: 'Weg 1', city: 'Bonn' });
    await goOn();
    expect(field('name')!.getAttribute('aria-invalid')).toBe('true');
    await type({ name: 'Lind' });
    await goOn();
    // One sheet has opened and nothing was sent on.
    expect([shop.sheets.length, continued]).toEqual([1, []]);
    await type({ city: 'berlin' });
    await goOn();
    expect(continued).toEqual([false]);
  });

  it('keeps a typed address until the customer goes back to the main one', async () => {
    const shown = await open([street, zip, city], {
      ...emma,
      zip_code: '10115',
    });
    const { order, element, continued, field, tap, type, goOn, goBack } = shown;
    // Confirms the billing data, which leads to the choice of address.
    await goOn();
    await tap('h3 + label input');
    await type({ address: 'Nebenstr. 5 ', city: 'Berlin' });
    await goOn();
    // The trailing blank of the street is gone, and the zip code comes from the destination, not
    // from typing.
    expect(order.getDelivaryAddress()).toMatchObject({
      id: '',
      address: 'Nebenstr. 5',
      zip_code: '10115',
    });
    await goBack();
    await goOn();
    expect(element.querySelector('h3 + label input')).toMatchObject({ checked: true });

    // Another tab has chosen another one.
    order.setDeliveryAddress({ address: 'Seeweg 2', city: 'Berlin' });
    // Starts the step over with the address just set, so the next confirmation leads to the form
    // filled with it.
    TestBed.inject(OrderState).takenOver.next();
    await goOn();
    expect(field('address')!.value).toBe('Seeweg 2');
    // The first radio button is the main address; choosing it leaves only the destination in the
    // order.
    await tap('[type=radio]');
    await goOn();
    expect(order.getDelivaryAddress()).toEqual({ zip_code: '10115', city: '' });
    // True came from the typed address, false from the main one.
    expect(continued).toEqual([true, false]);
  });

  it('lets no order through without a street', async () => {
    // Her main address is at 20095, so it is disabled for 10115, and the settings ask for no
    // address field with which to type another.
    const { element, continued, goOn } = await open([name], { ...emma, zip_code: '20095' });
    await goOn();
    // The first confirmation reaches the address stage, the second is held back there.
    await goOn();
    expect(element.textContent).toContain('Lieferadresse "10115" überein');
    expect(continued).toEqual([]);
  });

  it('lets a guest type the country of a parcel where the shop lists none', async () => {
    const country = { field: 6, type: 'text', used: true, required: true };
    const parcel = { id: WebShopMode.Retail, customer_input_fields: JSON.stringify([country]) };
    (shop.company.settings['ordertypes'] as object[]).push(parcel);
    const { order, field } = await open([]);
    await shop.choose(WebShopMode.Retail);
    // The country can be typed until one is selected for the order; from then on it is filled in
    // and locked.
    await vi.waitFor(() => expect(field('country')).toMatchObject({ value: '', disabled: false }));
    order.selectDeliveryCountry({ country_de: 'Belgien' } as DeliveryCountry);
    await vi.waitFor(() =>
      expect(field('country')).toMatchObject({ value: 'Belgien', disabled: true }),
    );
  });

  it('asks for the first name once the customer has signed out', async () => {
    const { field } = await open([fname, name], emma);
    // While she is signed in there is no input for the first name. Signing out brings it up and
    // empties the name as well.
    expect([field('fname'), field('name')!.value]).toEqual([null, 'Lind']);
    TestBed.inject(UserHelperService).SetIsRegistered(false);
    await vi.waitFor(() => expect([field('fname')?.value, field('name')!.value]).toEqual(['', '']));
  });
});
