/** The kiosk ships no texts: each location sends these, in German and English. */
const texts: Record<string, [de: string, en: string]> = {
  ok: ['OK', 'OK'],

  button_add: ['Hinzufügen', 'Add'],
  button_back: ['Zurück', 'Back'],
  button_cancel: ['Abbrechen', 'Cancel'],
  button_continue: ['Weiter', 'Continue'],
  button_done: ['Fertig', 'Done'],
  button_home: ['Neue Bestellung', 'New order'],
  button_language: ['Sprache', 'Language'],
  button_order_now: ['Jetzt bestellen', 'Order now'],
  button_service: ['Service', 'Service'],

  callsystem_callsystem: ['Pager', 'Pager'],
  callsystem_enter_manually: ['Nummer eintippen', 'Type the number'],
  callsystem_use_pager: ['Nimm Dir einen Pager', 'Take a pager'],
  callsystem_use_pager_text: [
    'Nimm einen Pager aus der Ablage und halte ihn an den Scanner. Er meldet sich, sobald Dein Essen fertig ist.',
    'Take a pager from the tray and hold it to the scanner. It will buzz as soon as your food is ready.',
  ],

  coupons_cancel: ['Ohne Coupon weiter', 'Continue without coupon'],
  coupons_enter_code: ['Code eintippen', 'Type the code'],
  coupons_enter_new_code: ['Anderen Code versuchen', 'Try another code'],
  coupons_invalid_code: ['Dieser Code ist leider nicht gültig.', 'Sorry, this code is not valid.'],
  coupons_manual_enter_text: ['Gib den Code Deines Coupons ein', 'Enter the code on your coupon'],
  coupons_notavailable_code: [
    'Das Angebot auf diesem Coupon ist gerade leider ausverkauft.',
    'Sorry, the offer on this coupon is sold out at the moment.',
  ],
  coupons_redeem: ['Coupon einlösen', 'Redeem coupon'],
  coupons_scan: ['Scanne Deinen Coupon', 'Scan your coupon'],
  coupons_scan_text: [
    'Halte den Code an den Scanner unter dem Bildschirm.',
    'Hold the code to the scanner below the screen.',
  ],

  details_additives: ['Zusatzstoffe', 'Additives'],
  details_alcohol: ['Alkohol', 'Alcohol'],
  details_allergens: ['Allergene', 'Allergens'],
  details_baseunit_kilo: ['kg', 'kg'],
  details_baseunit_liter: ['l', 'l'],
  details_baseunit_piece: ['Stück', 'piece'],
  details_caffeine: ['Koffein', 'Caffeine'],
  details_co2: ['CO₂-Fußabdruck', 'Carbon footprint'],
  details_distributor: ['Inverkehrbringer', 'Distributor'],
  details_hint: [
    '* Die Angaben gelten für das Gericht ohne Extras. Frag uns gern, wenn Du etwas nicht verträgst.',
    '* The details apply to the dish without extras. Please ask us if you have an allergy.',
  ],
  details_incl_deposit: ['inkl. Pfand', 'incl. deposit'],
  details_info: ['Allergene und Infos', 'Allergens and details'],
  details_ingredients: ['Zutaten', 'Ingredients'],
  details_not_available: ['Gerade nicht verfügbar', 'Currently unavailable'],
  details_nutritions: ['Nährwerte pro 100 g', 'Nutrition per 100 g'],
  details_obligation: ['Bitte wählen', 'Please choose'],
  details_plus_deposit: ['zzgl. Pfand', 'plus deposit'],
  details_selection: ['Wenn Du magst', 'If you like'],

  dialog_callsystem_enter: [
    'Welche Nummer steht auf Deinem Pager?',
    'What number is on your pager?',
  ],
  dialog_cannot_be_read: [
    'Wir konnten Deine Karte nicht lesen. Bitte versuche es noch einmal.',
    'We could not read your card. Please try again.',
  ],
  dialog_pager_cannot_be_read: [
    'Wir konnten den Pager nicht erkennen. Bitte versuche es noch einmal.',
    'We could not recognise the pager. Please try again.',
  ],
  dialog_pay_fail: [
    'Die Zahlung hat leider nicht geklappt.',
    'Sorry, the payment did not go through.',
  ],
  dialog_pay_fail_cancel: ['Bestellung abbrechen', 'Cancel the order'],
  dialog_pay_fail_pos_pay: ['An der Kasse zahlen', 'Pay at the till'],
  dialog_pay_fail_retry_pay: ['Noch einmal versuchen', 'Try again'],
  dialog_printer_error: [
    'Der Drucker braucht kurz Hilfe. Bitte sag unserem Team Bescheid.',
    'The printer needs attention. Please let our team know.',
  ],
  dialog_service_call: [
    'Soll jemand von uns zu Dir kommen?',
    'Would you like one of us to come over?',
  ],
  dialog_service_call_no: ['Nein, danke', 'No, thanks'],
  dialog_service_call_yes: ['Ja, bitte', 'Yes, please'],
  dialog_still_there: ['Bist Du noch da?', 'Are you still there?'],
  dialog_still_there_no: ['Neu anfangen', 'Start again'],
  dialog_still_there_yes: ['Ja, weiter', 'Yes, carry on'],
  dialog_sure_cancel: [
    'Möchtest Du Deine Bestellung wirklich abbrechen?',
    'Do you really want to cancel your order?',
  ],
  dialog_sure_cancel_no: ['Nein, weiter', 'No, carry on'],
  dialog_sure_cancel_yes: ['Ja, abbrechen', 'Yes, cancel'],
  dialog_tip: ['Möchtest Du dem Team ein Trinkgeld geben?', 'Would you like to tip the team?'],
  dialog_tip_basket: ['Deine Bestellung', 'Your order'],
  dialog_tip_continue: ['Mit Trinkgeld weiter', 'Continue with tip'],
  dialog_tip_no: ['Kein Trinkgeld', 'No tip'],
  dialog_tip_tip: ['Trinkgeld', 'Tip'],
  dialog_tip_total: ['Gesamt', 'Total'],

  done_done: ['Fertig', 'Done'],
  done_home: ['Gleich geht es zurück zum Start.', 'Returning to the start in a moment.'],
  done_info: [
    'Bitte nimm Deinen Bon mit. Wir melden uns, sobald alles fertig ist.',
    'Please take your receipt. We will let you know when everything is ready.',
  ],
  done_orderno: ['Deine Bestellnummer', 'Your order number'],
  done_preparing: [
    'Wir bereiten alles frisch für Dich zu.',
    'We are making everything fresh for you.',
  ],
  done_title: ['Danke für Deine Bestellung!', 'Thank you for your order!'],

  main_basket: ['Warenkorb', 'Basket'],
  main_empty_basket: [
    'Noch ist hier nichts. Tippe auf ein Gericht, das Dich anlacht.',
    'Nothing here yet. Tap a dish that takes your fancy.',
  ],
  main_set_filter: ['Filter setzen', 'Set filter'],
  main_sum: ['Summe', 'Sum'],
  main_total: ['Gesamt', 'Total'],

  order_order: ['Bestellung', 'Order'],
  order_paymethod: ['Bezahlen', 'Payment'],
  order_recommendation: ['Das passt dazu', 'Goes well with it'],
  order_select_paytype: ['Wie möchtest Du bezahlen?', 'How would you like to pay?'],
  order_title: ['Deine Bestellung', 'Your order'],
  order_type_pos: ['An der Kasse', 'At the till'],
  order_type_terminal: ['Hier mit Karte', 'Here by card'],
  order_vat: ['inkl. MwSt.', 'incl. VAT'],

  ordertype_inhouse: ['Hier essen', 'Eat in'],
  ordertype_select: ['Wo möchtest Du essen?', 'Where would you like to eat?'],
  ordertype_takeaway: ['Mitnehmen', 'Take away'],
  ordertype_title: ['Schön, dass Du da bist!', 'Lovely to see you!'],

  payment_payment: ['Zahlung', 'Payment'],
  payment_pos_text: [
    'Nimm Deinen Bon und bezahle an der Kasse. Dann legen wir los.',
    'Take your receipt and pay at the till. Then we will get cooking.',
  ],
  payment_pos_title: ['Bitte geh zur Kasse', 'Please go to the till'],
  payment_terminal_text: [
    'Halte Karte oder Handy an das Kartenterminal und folge den Hinweisen dort.',
    'Hold your card or phone to the card terminal and follow its instructions.',
  ],
  payment_terminal_title: ['Zahle am Kartenterminal', 'Pay at the card terminal'],
  payment_title: ['Fast geschafft', 'Almost there'],

  process_card_limit: ['Gebucht / Limit', 'Booked / limit'],
  process_card_limit_exceeded: [
    'Das Limit Deiner Karte ist überschritten.',
    'Your card is over its limit.',
  ],
  process_operation_card: ['Deine Gästekarte', 'Your guest card'],
  process_operation_card_basket: ['Warenkorb ändern', 'Edit basket'],
  process_operation_card_limit: [
    'Diese Bestellung übersteigt das Limit Deiner Karte. Bitte nimm etwas aus dem Warenkorb.',
    'This order exceeds the limit of your card. Please take something out of your basket.',
  ],
  process_order_card_card: ['Gästekarte', 'Guest card'],
  process_order_completion_head: ['Auf Karte buchen', 'Book to card'],
  process_order_completion_label: ['Bestellung abschließen', 'Complete your order'],
  process_start_card_scann: ['Zeig uns Deine Gästekarte', 'Show us your guest card'],
  process_start_card_scann_text: [
    'Halte Deine Karte an das Lesegerät unter dem Bildschirm.',
    'Hold your card to the reader below the screen.',
  ],
  process_wrong_card: [
    'Das ist eine andere Karte als zu Beginn Deiner Bestellung.',
    'This is not the card you started your order with.',
  ],
  process_wrong_card_continue: ['Auf diese Karte buchen', 'Book to this card'],
  process_wrong_card_rescan: ['Noch einmal scannen', 'Scan again'],

  tags_apply_filter: ['Filter anwenden', 'Apply filter'],
  tags_button_reset_filter: ['Filter löschen', 'Clear filter'],
  tags_reset_filter: ['Nicht das Richtige dabei?', 'Not found what you fancy?'],
  tags_restore_filter_text: [
    'Ohne Filter siehst Du wieder die ganze Speisekarte.',
    'Without the filter you will see the whole menu again.',
  ],
  tags_select_preferences_text: [
    'Wir zeigen Dir nur Gerichte, auf die alles zutrifft, was Du hier wählst.',
    'We will only show dishes that match everything you choose here.',
  ],
  tags_title_filter_preferences: ['Worauf hast Du Lust?', 'What do you fancy?'],
};

/** The text tables of a location, which may have its own words for some keys. */
export function kioskTexts(own: typeof texts = {}) {
  // The location's words are spread last and replace the common ones, while keys it doesn't name
  // keep theirs. A pair is replaced as a whole, so a location that changes only the German wording
  // has to repeat the English one. The merge makes a new object and leaves `texts` as it was for
  // the next location. Keys are plain strings to the compiler: a misspelled one is accepted, adds
  // a text under the wrong name and leaves the common wording in place.
  const entries = Object.entries({ ...texts, ...own });
  // Splits each pair into two tables with the same keys: `button_back` becomes 'Zurück' under `de`
  // and 'Back' under `en`. The first pattern takes the first element, the second skips it with the
  // leading comma. Only the position tells the languages apart, and both are strings, so a pair
  // written the wrong way round compiles and puts German into the English table. With the lake
  // location's own title, `ordertype_title` gives 'Willkommen am See!' and 'Welcome to the lake!',
  // while `ordertype_takeaway` stays 'Mitnehmen' and 'Take away'.
  return {
    de: Object.fromEntries(entries.map(([key, [de]]) => [key, de])),
    en: Object.fromEntries(entries.map(([key, [, en]]) => [key, en])),
  };
}
