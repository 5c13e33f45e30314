// npm run bench -- [PART …] [--built] [--verbose]
// Counts what a guest waits for, and times work in the browser against floors built for the
// purpose. Exits with 1 where a limit is missed. --built takes the builds of the last run;
// --verbose names the requests of each round trip.
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { availableParallelism, loadavg } from 'node:os';
import { parseArgs } from 'node:util';
import { chromium, request } from '@playwright/test';
import { Bench, type Part } from './bench/bench.ts';
import { downloads } from './bench/downloads.ts';
import { kioskDay, kioskMenu } from './bench/kiosk.ts';
import { list, store } from './bench/shop.ts';
import { table } from './bench/table.ts';
import { start, steps } from './bench/waiting.ts';
import { chromiumPath } from './browser.ts';

const parts: Record<string, Part> = {
  start,
  steps,
  downloads,
  list,
  store,
  table,
  'kiosk-menu': kioskMenu,
  'kiosk-day': kioskDay,
};

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    built: { type: 'boolean', default: false },
    verbose: { type: 'boolean', default: false },
  },
});
const names = positionals.length ? positionals : Object.keys(parts);
if (!names.every((name) => Object.hasOwn(parts, name))) {
  console.error(`The parts are: ${Object.keys(parts).join(', ')}.`);
  process.exit(1);
}

function build(name: string): void {
  const [command, ...args] =
    name === 'bench'
      ? ['ng', 'build', 'bench', '--progress', 'false']
      : ['node', 'tools/build.ts', name, '--stats'];
  console.log(`Building ${name} …`);
  if (spawnSync(command, args, { stdio: ['ignore', 'ignore', 'inherit'] }).status !== 0) {
    process.exit(1);
  }
}

if (!options.built) {
  new Set(names.flatMap((name) => parts[name].builds)).forEach(build);
}
// Apart from the journeys' platforms and from another bench.
const host = `127.2.${1 + (process.pid % 250)}.1`;
const platform = spawn('node', ['platform/main.ts', 'all', '--host', host, '--quiet'], {
  stdio: ['ignore', 'pipe', 'inherit'],
});
process.on('exit', () => platform.kill());
await once(platform.stdout, 'data');
const browser = await chromium.launch({ executablePath: await chromiumPath() });
const bench = new Bench(`http://${host}:8000/`, browser, await request.newContext());
bench.isVerbose = options.verbose;

for (const name of names) {
  console.log(`\n${name} (load ${loadavg()[0].toFixed(1)} on ${availableParallelism()} cores)`);
  await bench.platform.reset();
  try {
    await parts[name].run(bench);
  } catch (error) {
    bench.missed++;
    console.error('  FAILED', error);
  }
}
await browser.close();
console.log(bench.missed ? `\n${bench.missed} missed.` : '\nAll within their limits.');
process.exit(bench.missed ? 1 : 0);
