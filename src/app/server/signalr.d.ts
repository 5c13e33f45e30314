/** Adds itself to jQuery; `hub-client.ts` describes what the app uses of it. */
declare module 'signalr';
