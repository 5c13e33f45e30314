import { createReadStream } from 'node:fs';
import { readdir, stat } from 'node:fs/promises';
import type { ServerResponse } from 'node:http';
import { extname, join, sep } from 'node:path';
import { fileURLToPath } from 'node:url';

const built = fileURLToPath(new URL('../dist/', import.meta.url));

const mediaTypes: Record<string, string> = {
  // The background script is the one file without an ending.
  '': 'text/javascript; charset=utf-8',
  // The web shop's background script has no ending.
  '': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.mp3': 'audio/mpeg',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};

/** Sends a file of a built product; says whether there is one. */
export async function sendProductFile(path: string, response: ServerResponse): Promise<boolean> {
  const file = join(built, path.endsWith('/') ? path + 'index.html' : path);
  const found = file.startsWith(built) && (await stat(file).catch(() => undefined));
  if (!found || !found.isFile()) {
    return false;
  }
  // The build puts a hash into the names of what it has made; other files keep their names.
  const isFixed = !path.includes('/assets/') && /-[\w-]{8}\.\w+$/.test(path);
  response.writeHead(200, {
    'Content-Type': mediaTypes[extname(file)] ?? 'application/octet-stream',
    'Content-Length': found.size,
    'Cache-Control': isFixed ? 'public, max-age=31536000, immutable' : 'no-cache',
  });
  createReadStream(file).pipe(response);
  return true;
}

/** The paths of everything below a folder of a built product, empty where there is none. */
export async function filesBelow(folder: string): Promise<string[]> {
  const paths = await readdir(join(built, folder), { recursive: true }).catch(() => []);
  return paths.map((path) => path.replaceAll(sep, '/'));
}
