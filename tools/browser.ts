// Finds the browser for tests and pictures: the one named in CHROMIUM_PATH, else one on the
// machine, else the one that comes with the project's packages.
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

function onPath(): string | undefined {
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return folders
    .flatMap((folder) => names.map((name) => join(folder, name)))
    .find((file) => {
      try {
        accessSync(file, constants.X_OK);
        return true;
      } catch {
        return false;
      }
    });
}

export async function chromiumPath(): Promise<string> {
  const named = process.env['CHROMIUM_PATH'] ?? onPath();
  if (named) {
    return named;
  }
  const { default: chromium } = await import('@sparticuz/chromium');
  return chromium.executablePath();
}
