import { createReadStream } from 'node:fs';
import { readdir, readFile, stat } from 'node:fs/promises';
import type { ServerResponse } from 'node:http';
import { extname, join, sep } from 'node:path';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import { takesGzip } from './exchange.ts';

const built = fileURLToPath(new URL('../dist/', import.meta.url));

const mediaTypes: Record<string, string> = {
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

const isText = /^text|json|svg/;
const compressed = new Map<string, { version: string; content: Promise<Buffer> }>();

/** The build puts a hash into the names of what it has made; other files keep their names. */
export function cacheControl(path: string): string {
  // Only the phone app's bridge changes: a simulated phone may take its place.
  if (path.includes('/assets/') || /^\/(?!app\/).*\/bridge\.js$/.test(path)) {
    return 'public, max-age=3600';
  }
  return /-[\w-]{8}\.\w+$/.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache';
}

/** Sends a file of a built product, as a web server should; says whether there is one. */
export async function sendProductFile(path: string, response: ServerResponse): Promise<boolean> {
  const file = join(built, path.endsWith('/') ? path + 'index.html' : path);
  const found = file.startsWith(built) && (await stat(file).catch(() => undefined));
  if (!found || !found.isFile()) {
    return false;
  }
  const type = mediaTypes[extname(file)] ?? 'application/octet-stream';
  const version = `W/"${found.size}-${Math.round(found.mtimeMs)}"`;
  const headers = {
    'Content-Type': type,
    'Cache-Control': cacheControl(path),
    ETag: version,
    Vary: 'Accept-Encoding',
  };
  if (response.req.headers['if-none-match'] === version) {
    response.writeHead(304, headers).end();
  } else if (isText.test(type) && takesGzip(response)) {
    if (compressed.get(file)?.version !== version) {
      compressed.set(file, { version, content: readFile(file).then(promisify(gzip)) });
    }
    const content = await compressed.get(file)!.content;
    response.writeHead(200, { ...headers, 'Content-Encoding': 'gzip' }).end(content);
  } else {
    createReadStream(file).pipe(
      response.writeHead(200, { ...headers, 'Content-Length': found.size }),
    );
  }
  return true;
}

/** The paths of everything below a folder of a built product, empty where there is none. */
export async function filesBelow(folder: string): Promise<string[]> {
  const paths = await readdir(join(built, folder), { recursive: true }).catch(() => []);
  return paths.map((path) => path.replaceAll(sep, '/'));
}
