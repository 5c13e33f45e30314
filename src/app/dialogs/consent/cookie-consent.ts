/**
 * Raising the version asks every visitor again. Compared strictly: the text "1.1" does not match.
 */
export const CookieConsentVersion = 1.1;

/** Where the choices stand in value storage. */
export const consentKey = 'cookieConsent';
export const pixelConsentKey = 'cookieConsentMeta';
