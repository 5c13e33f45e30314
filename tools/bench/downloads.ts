// Which code is in which download, read from what the builds say of their scripts.
import { readFileSync } from 'node:fs';
import { phone, type Bench, type Part } from './bench.ts';
import { HeldNetwork } from './held-network.ts';
import { homeContent, receivedCode } from './waiting.ts';

/**
 * Only what is read here: for each output, its sources and the bytes that each leaves in it.
 */
interface Stats {
  outputs: Record<string, { inputs: Record<string, { bytesInOutput: number }> }>;
}

const guestProducts = ['webshop', 'app', 'plavo'];

const checkout = /^src\/app\/checkout\//;
const hub = /^node_modules\/(signalr|jquery)\/|^src\/app\/server\/(hub-client|quendo-server-soket)/;
/** Route files and their guard only say where screens are, and who may see them. */
const table = /^src\/app\/(inhouse|grouporder)\/(?!\w+\.routes\.ts|table\/seat\.guard\.ts)/;
const kiosk = /^src\/app\/(sot\/|store\/models\/sot\.ts)/;
/**
 * The catalogue may be in sot: `src/app/menu/catalogue/product.service.ts` does not match, but
 * other files under `src/app/menu/` do.
 */
const guestScreens = new RegExp(
  '^src/app/(account|checkout|content|grouporder|inhouse|locations|loyalty|' +
    'menu/(?!catalogue)|webshop|shell/layout/main-)',
);

/** The sources of a product, or of some of its scripts. */
function sourcesOf(product: string, files?: string[]): string[] {
  const { outputs }: Stats = JSON.parse(readFileSync(`dist/${product}.stats.json`, 'utf8'));
  // Without `files` every script counts, also those loaded later. A source with 0 bytes is named
  // in the stats but left no code in that script.
  const sources = Object.entries(outputs)
    .filter(([file]) => file.endsWith('.js') && (files?.includes(file) ?? true))
    .flatMap(([, { inputs }]) => Object.entries(inputs))
    .filter(([, { bytesInOutput }]) => bytesInOutput > 0)
    .map(([source]) => source);
  // Received scripts that match no output give an empty list, which would pass as 0 strays. So the
  // entry point has to be among the sources.
  if (!sources.includes('src/main.ts')) {
    throw new Error(`dist/${product}.stats.json does not describe the build beside it.`);
  }
  return sources;
}

function reportStrays(bench: Bench, what: string, sources: string[], ...kinds: RegExp[]): void {
  const strays = sources.filter((source) => kinds.some((kind) => kind.test(source)));
  bench.report(`files of ${what}`, strays.length, 0, strays.join(', '));
}

export const downloads: Part = {
  builds: [...guestProducts, 'sot'],
  async run(bench) {
    for (const product of guestProducts) {
      // What the page still asks for when the content shows stays held, so it is not among the
      // received scripts. They are read before `visit` closes the page.
      const received = await bench.visit(phone, async (page) => {
        await (await HeldNetwork.of(page)).open(`${product}/`, homeContent(page));
        return (await receivedCode(page)).map(({ file }) => file);
      });
      const what = `checkout, hub or table before the first content of ${product}`;
      reportStrays(bench, what, sourcesOf(product, received), checkout, hub, table);
      // Here all scripts of the product are searched, not just the received ones: a lazy script
      // with kiosk code counts too.
      reportStrays(bench, `the kiosk in ${product}`, sourcesOf(product), kiosk);
    }
    reportStrays(bench, "the guest products' screens in sot", sourcesOf('sot'), guestScreens);
  },
};
