/*
 * Prepares the page and starts the Angular app once the device bridge reports "deviceready". The
 * base address is set first, because the relative script and worker addresses resolve against it.
 * The listener is in place before the bridge script is added, so the event cannot pass unheard.
 */
import { bootstrapApplication } from '@angular/platform-browser';
import { AppEnvironmentConfig } from './settings/app-environment-config';
import { AppComponent } from './app/shell/app/app.component';
import { appConfig } from './app/shell/app/app.config';
import { productFeatures } from './app/core/product-features';

declare global {
  interface Window {
    bootstrapVEXA?: () => void;
    /** Tells the device's notification service to hold taps back until the app asks for them. */
    skipLocalNotificationReady?: boolean;
  }
}

/**
 * Scripts inserted this way load asynchronously and run in no fixed order among themselves.
 */
function addScript(address: string): void {
  const script = document.createElement('script');
  script.src = address;
  document.body.append(script);
}

function registerBackgroundScript(): void {
  if (!('serviceWorker' in navigator)) {
    console.error('Browser does not support service workers or push messages.');
    return;
  }
  navigator.serviceWorker.register('./app-sw').then(
    () => console.log('Service worker was registered.'),
    (error) => console.error('An error occurred while registering the service worker.', error),
  );
}

const { debug, useNewAndroidVersion } = AppEnvironmentConfig;

if (!useNewAndroidVersion && location.protocol !== 'file:') {
  // Takes the first part of the path as the app's folder: "/shop/menu" gives "/shop/", while
  // "/index.html" is emptied by the pattern and gives "/". On port 8000 the app sits at the root.
  const folder =
    location.port === '8000' ? '' : location.pathname.split('/')[1].replace(/^.*\.html$/, '');
  document.querySelector('base')!.href = folder ? `/${folder}/` : '/';
}
// Requests the display font early: loaded on first use, it would shift headings and buttons.
const displayFont = getComputedStyle(document.documentElement).getPropertyValue(
  '--brand-font-display',
);
// The start does not wait for the font, and a failed load or an empty property must not end as an
// unhandled rejection.
document.fonts.load('1em ' + displayFont).catch(() => undefined);
window.skipLocalNotificationReady = true;
window.bootstrapVEXA = () => {
  bootstrapApplication(AppComponent, appConfig).catch((error) => console.error(error));
};
document.addEventListener('deviceready', window.bootstrapVEXA);
addScript('bridge.js');
if (debug.remoteDebugging) {
  addScript(debug.remoteDebuggingUrl);
}
if (productFeatures().webPush) {
  addEventListener('load', registerBackgroundScript);
}
