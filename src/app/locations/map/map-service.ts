/*
 * Adds the maps script to the page and hands callers one shared promise, which resolves when the
 * script calls a global function.
 */
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';

let loading: Promise<void> | undefined;

/** Loads the maps service once; a failed load is tried again the next time. */
export function loadMapService(): Promise<void> {
  return (loading ??= new Promise<void>((resolve, reject) => {
    const { GoogleAPIKey: key, MapScriptURI: address } = AppEnvironmentConfig;
    const script = document.createElement('script');
    const callback = 'mapServiceLoaded';
    // Must be in place before the script is appended, since the script finds the function by this
    // name on window.
    Object.assign(window, { [callback]: resolve });
    script.onerror = () => {
      script.remove();
      loading = undefined;
      reject(new Error('map script not loaded'));
    };
    script.src = `${address}?${new URLSearchParams({ key, callback, loading: 'async' })}`;
    document.head.append(script);
  }));
}
