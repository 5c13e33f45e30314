import { parseArgs } from 'node:util';
import { startPlatform } from './server.ts';

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    host: { type: 'string', default: 'localhost' },
    port: { type: 'string', default: '8000' },
    quiet: { type: 'boolean', default: false },
  },
});

await startPlatform(Number(options.port), options.host);
const address = `http://${options.host}:${options.port}/`;
const products = positionals.length ? positionals : ['webshop'];
console.log(products.map((product) => `${product}: ${address}${product}/`).join('\n'));
