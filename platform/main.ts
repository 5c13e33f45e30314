import { parseArgs } from 'node:util';
import { Platform } from './platform.ts';

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    host: { type: 'string', default: 'localhost' },
    port: { type: 'string', default: '8000' },
    quiet: { type: 'boolean', default: false },
  },
});

await new Platform().listen(Number(options.port), options.host);
if (!options.quiet) {
  const address = `http://${options.host}:${options.port}/`;
  const products = positionals.length ? positionals : ['webshop'];
  console.log(products.map((product) => `${product}: ${address}${product}/`).join('\n'));
}
