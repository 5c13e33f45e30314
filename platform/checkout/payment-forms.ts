// These functions are sent to the page as source text, so they cannot use anything outside them.

interface Action {
  /**
   * "redirect" needs a `url`; any other type makes the form ask the bank's question itself.
   */
  type: string;
  url?: string;
}

interface FormOptions {
  /**
   * The type "scheme" gets the card number field, the others a plain button with their name.
   */
  paymentMethodsResponse: { paymentMethods: { type: string; name: string }[] };
  paymentMethodsConfiguration: {
    card?: { onBrand?(event: { brand: string }): void };
    applepay?: {
      onValidateMerchant?(resolve: () => void, reject: () => void, address: string): void;
      onSubmit?(state: object, form: object): void;
      onError?(error: unknown): void;
    };
  };
  /**
   * `value` is in hundredths: 1250 is shown as 12.50.
   */
  amount: { value: number; currency: string };
  locale: string;
  /**
   * One of the two keys has to be there. With `publicKey` the card's brand is also reported in the
   * submitted data.
   */
  originKey?: string;
  publicKey?: string;
  onSubmit(state: object, form: object): void;
  onAdditionalDetails(state: object, form: object): void;
}

/** What stands in for the provider's drop-in. `leave` opens the page of a bank. */
export function paymentForm(options: FormOptions, leave: (address: string) => void) {
  if (!options.originKey && !options.publicKey) {
    throw new Error('The drop-in needs a key');
  }
  const { card, applepay } = options.paymentMethodsConfiguration;
  const say = (de: string, en: string) => (options.locale === 'de' ? de : en);
  // Members are assigned as properties, not set as attributes, which is why a handler such as
  // `onclick` can be passed among them.
  const make = (tag: string, members: object, ...children: (Node | string)[]) => {
    const element = Object.assign(document.createElement(tag), members);
    element.append(...children);
    return element;
  };
  const button = (label: string, onclick: () => void) =>
    make('button', { type: 'button', onclick }, label);
  const { value, currency } = options.amount;
  const sum = (value / 100).toLocaleString(options.locale, { style: 'currency', currency });
  // A fieldset, because disabling it disables every control inside at once.
  const root = make('fieldset', { className: 'demo-payment' }) as HTMLFieldSetElement;
  const status = make('p', { role: 'status' });

  const number = make('input', { inputMode: 'numeric', autocomplete: 'off' }) as HTMLInputElement;
  // Goes by the first digit: 4 gives "visa", 5 gives "mc", and anything else, an empty field
  // included, gives "card".
  const brand = () => ({ 4: 'visa', 5: 'mc' })[number.value[0]] ?? 'card';
  number.oninput = () => card?.onBrand?.({ brand: brand() });
  const payByCard = () => {
    // Drops all but the digits, so "4111 1111 1111 1111" is sent as "test_4111111111111111".
    const encryptedCardNumber = `test_${number.value.replace(/\D/g, '')}`;
    const reported = options.publicKey ? { last_card_brand: brand() } : {};
    card?.onBrand?.({ brand: brand() });
    options.onSubmit(
      { data: { paymentMethod: { type: 'scheme', encryptedCardNumber }, ...reported } },
      form,
    );
  };
  const payBy = (type: string) => {
    const state = { data: { paymentMethod: { type } } };
    // With a merchant check, the payment is submitted only when the page calls `resolve`; `reject`
    // ends in `onError`. This path passes an empty object instead of the form, so the page's
    // handler cannot steer the form through it.
    if (type === 'applepay' && applepay?.onValidateMerchant) {
      applepay.onValidateMerchant(
        () => applepay.onSubmit?.(state, {}),
        () => applepay.onError?.(new Error('The merchant is unknown')),
        'https://wallet.example/paymentservices/startSession',
      );
    } else {
      options.onSubmit(state, form);
    }
  };
  // Also brings the form back after the bank's question. The number field is the same element each
  // time, so what was typed stays.
  const showMethods = () => {
    const methods = options.paymentMethodsResponse.paymentMethods.flatMap(({ type, name }) =>
      type === 'scheme'
        ? [
            make('label', {}, say('Kartennummer', 'Card number'), number),
            make(
              'small',
              {},
              say(
                'Zum Ausprobieren: 4111 1111 1111 1111 zahlt. Endet die Nummer auf 0002, wird sie abgelehnt; bei 3220 fragt die Bank nach.',
                'To try it: 4111 1111 1111 1111 pays. A number ending in 0002 is refused; for 3220 the bank asks back.',
              ),
            ),
            button(say(`${sum} mit Karte zahlen`, `Pay ${sum} by card`), payByCard),
          ]
        : [button(name, () => payBy(type))],
    );
    root.replaceChildren(...methods, status);
  };
  // Returns the click handler for one answer. The methods are shown again before the page is told,
  // so that a status it sets at once appears in the form.
  const answer = (result: string) => () => {
    showMethods();
    options.onAdditionalDetails(
      { data: { details: { 'threeds2.challengeResult': result } } },
      form,
    );
  };

  // The handlers above already refer to `form`; that works because they run on clicks, after it
  // has been assigned.
  const form = {
    mount(place: string | Element) {
      (typeof place === 'string' ? document.querySelector(place)! : place).append(root);
      return form;
    },
    unmount: () => root.remove(),
    setStatus(name: string, { message = '' } = {}) {
      // Any status but "loading" enables the form again, and a call without a message clears the
      // last one.
      root.disabled = name === 'loading';
      status.textContent = message;
    },
    handleAction({ type, url }: Action) {
      if (type === 'redirect') {
        leave(url!);
      } else {
        // Takes the status line away as well, until `showMethods` puts it back.
        root.replaceChildren(
          make('p', {}, say('Deine Bank fragt: Bist Du das?', 'Your bank asks: is this you?')),
          button(say('Zahlung bestätigen', 'Confirm payment'), answer('Y')),
          button(say('Ablehnen', 'Decline'), answer('N')),
        );
      }
    },
  };
  showMethods();
  return form;
}

/** A window over the app, as the providers open it. */
export function paymentWindow(title: string, closed: () => void): HTMLDialogElement {
  const dialog = document.createElement('dialog');
  dialog.className = 'demo-payment';
  dialog.ariaLabel = title;
  // The markup is fixed; the title is set as text below, so characters such as `<` in it are not
  // read as tags.
  dialog.innerHTML = '<h2></h2><div></div><button type="button">Abbrechen</button>';
  dialog.querySelector('h2')!.textContent = title;
  dialog.querySelector('button')!.onclick = () => dialog.close();
  // Runs for the button and for the Escape key alike. Taking the dialog out with `remove()` fires
  // no close event, so callers can end the window that way without `closed` being called.
  dialog.onclose = () => {
    dialog.remove();
    closed();
  };
  // `showModal` throws on a dialog that is not in the document, so it has to be appended first.
  document.body.append(dialog);
  dialog.showModal();
  return dialog;
}

/**
 * The page receives this as source and calls it with `paymentForm`. The class has to be put on
 * `window`, as it would otherwise be visible inside the function alone.
 */
export function playWebDropIn(createForm: typeof paymentForm): void {
  class AdyenCheckout {
    readonly create;
    constructor(options: FormOptions) {
      // Leaves the shop in the same tab; the payment's return page brings the guest back.
      this.create = () => createForm(options, (address) => location.assign(address));
    }
  }
  Object.assign(window, { AdyenCheckout });
}

export function playNativeDropIn(
  createForm: typeof paymentForm,
  openWindow: typeof paymentWindow,
): void {
  // Shared by the calls on `Adyen`: `presentDropIn` sets both, and the later calls act on the
  // latest window. Before it they do nothing.
  let form: ReturnType<typeof paymentForm> | undefined;
  let dialog: HTMLDialogElement | undefined;
  const Adyen = {
    presentDropIn(options: FormOptions, _done: () => void, failed: (reason: string) => void) {
      // Closing the window reports a failure to the app, while `successDropIn` and `errorDropIn`
      // remove it silently.
      dialog = openWindow('Bezahlen', () => failed('Cancelled by the guest'));
      form = createForm(options, (address) => window.open(address, '_system'));
      form.mount(dialog.querySelector('div')!);
    },
    handleAction: (action: Action) => form?.handleAction(action),
    successDropIn: () => dialog?.remove(),
    errorDropIn: () => dialog?.remove(),
  };
  Object.assign(window, { Adyen });
}

/** `finish` is the address that ends the payment; the outcome is appended to it. */
export function playLightbox(
  openWindow: typeof paymentWindow,
  finish: string,
  sum: string,
  isPhone: boolean,
): void {
  const LightboxCheckoutHandler = {
    startPayment(_method: unknown, failed: () => void) {
      const dialog = openWindow('wallee', () => {
        // The order is cancelled first and the page told afterwards, whether or not the request
        // got through, so that it does not wait for ever.
        fetch(`${finish}&outcome=Cancelled&quiet=1`).then(failed, failed);
      });
      for (const [label, outcome] of [
        [`${sum} zahlen`, 'Authorised'],
        ['Zahlung scheitern lassen', 'Refused'],
      ]) {
        const button = Object.assign(document.createElement('button'), { textContent: label });
        button.onclick = () => {
          const address = `${finish}&outcome=${outcome}`;
          // Removed, not closed: closing would also send "Cancelled", which could arrive first and
          // then hold against the chosen outcome.
          dialog.remove();
          // On a phone the app's page must stay loaded, so the outcome is sent in the background
          // and the server calls the app back. In a browser the address is opened and redirects to
          // the return page.
          if (isPhone) {
            fetch(address).catch(failed);
          } else {
            location.assign(address);
          }
        };
        dialog.querySelector('div')!.append(button);
      }
    },
  };
  Object.assign(window, { LightboxCheckoutHandler });
}

/**
 * The fieldset and the dialog share one class, so rules for just one of them name the element. The
 * status line is hidden while it is empty.
 */
export const paymentStyles = `
.demo-payment, .demo-payment > div, .demo-payment label { display: grid; gap: 12px; min-width: 0; }
fieldset.demo-payment { margin: 0; padding: 0; border: 0; }
dialog.demo-payment { width: min(380px, 88vw); margin: auto; padding: 24px; border: 0; border-radius: 16px; }
dialog.demo-payment::backdrop { background: rgb(0 0 0 / 45%); }
.demo-payment label { gap: 4px; }
.demo-payment :is(input, button) { min-height: 48px; padding: 0 16px; border: 1px solid #6b7280; border-radius: 8px; font: inherit; color: #00112c; background: #fff; }
.demo-payment :is(div, fieldset) > button, fieldset.demo-payment > button { color: #fff; background: #00112c; cursor: pointer; }
.demo-payment :disabled { opacity: 0.6; }
.demo-payment p:empty { display: none; }
`;
