/** A new number makes every visitor be asked again. Compared as it is: the text "1.1" is none. */
export const CookieConsentVersion = 1.1;

/** Where the choices stand in value storage. */
export const consentKey = 'cookieConsent';
export const pixelConsentKey = 'cookieConsentMeta';
