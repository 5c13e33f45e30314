// Finds text keys that no table has: guests would read the key itself.
import { globSync, readFileSync } from 'node:fs';

const texts: Record<string, object> = {};
for (const file of globSync('src/app/core/texts/*.json')) {
  Object.assign(texts, JSON.parse(readFileSync(file, 'utf8')));
}
const keys = Object.entries(texts).flatMap(([key, entry]) => [
  key,
  ...Object.keys(entry).map((name) => `${key}.${name}`),
]);

/** A key that ends with an underscore or a dot is completed at run time. */
const isKnown = (key: string) =>
  /[_.]$/.test(key) ? keys.some((known) => known.startsWith(key)) : keys.includes(key);

const complaints = globSync('src/**/*.{ts,html}', {
  exclude: (name) => name.endsWith('.spec.ts'),
}).flatMap((file) =>
  [...readFileSync(file, 'utf8').matchAll(/['"`](ph_?[A-Z][\w.]*)/g)]
    .filter(([, key]) => !isKnown(key))
    .map(([, key]) => `${file}: no text for ${key}`),
);

if (complaints.length) {
  console.error(complaints.join('\n'));
  process.exit(1);
}
