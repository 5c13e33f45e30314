// Finds the browser for tests and pictures: the one named in CHROMIUM_PATH, else one on the
// machine, else the one that comes with the project's packages, which runs only on Linux.
import { accessSync, constants } from 'node:fs';
import { homedir } from 'node:os';
import { delimiter, join } from 'node:path';

const { env, platform } = process;

/** Folders, and the programs to look for in each of them. */
const places: [(string | undefined)[], string[]][] = [
  [
    (env['PATH'] ?? '').split(delimiter),
    ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'],
  ],
];
if (platform === 'darwin') {
  places.push([
    ['/Applications', join(homedir(), 'Applications')],
    ['Google Chrome.app/Contents/MacOS/Google Chrome', 'Chromium.app/Contents/MacOS/Chromium'],
  ]);
} else if (platform === 'win32') {
  places.push([
    [env['LOCALAPPDATA'], env['ProgramFiles'], env['ProgramFiles(x86)']],
    [
      'Google/Chrome/Application/chrome.exe',
      'Chromium/Application/chrome.exe',
      'Microsoft/Edge/Application/msedge.exe',
    ],
  ]);
}

function onMachine(): string | undefined {
  return places
    .flatMap(([folders, names]) =>
      folders.flatMap((folder = '') => names.map((name) => join(folder, name))),
    )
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
  const found = env['CHROMIUM_PATH'] ?? onMachine();
  if (found) {
    return found;
  }
  if (platform !== 'linux') {
    console.error('No browser found. Install Google Chrome, or set CHROMIUM_PATH to a browser.');
    process.exit(1);
  }
  const { default: chromium } = await import('@sparticuz/chromium');
  return chromium.executablePath();
}
