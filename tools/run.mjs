// The entry point of every command. It needs only Node, and installs the project's packages first
// whenever node_modules does not match the lock file.
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';

const root = fileURLToPath(new URL('..', import.meta.url));
const products = ['webshop', 'app', 'plavo', 'sot'];

function isInstalled() {
  const installed = join(root, 'node_modules/.package-lock.json');
  if (!existsSync(installed)) {
    return false;
  }
  const wanted = JSON.parse(readFileSync(join(root, 'package-lock.json'), 'utf8')).packages;
  const present = JSON.parse(readFileSync(installed, 'utf8')).packages;
  return Object.entries(wanted).every(
    ([path, { version, optional, link }]) =>
      path === '' || link || (present[path] ? present[path].version === version : optional),
  );
}

/** The project's own tools come first on the path. */
const surroundings = {
  cwd: root,
  env: {
    ...process.env,
    // Under Windows, what lies in `.bin` is found only through a shell.
    PATH: ['node_modules/node/bin', 'node_modules/.bin']
      .map((folder) => join(root, folder))
      .concat(process.env.PATH)
      .join(delimiter),
    NG_CLI_ANALYTICS: 'false',
  },
  shell: process.platform === 'win32',
};

/** A failure ends everything. */
function run(command, ...args) {
  const { status, signal } = spawnSync(command, args, { ...surroundings, stdio: 'inherit' });
  if (status !== 0) {
    process.exit(status ?? (signal === 'SIGINT' ? 0 : 1));
  }
}

/** Runs commands side by side, as many as the machine takes. Each one's output stays in one piece. */
async function together(jobs) {
  const waiting = jobs.values();
  let hasFailed = false;
  const work = async () => {
    for (const [command, ...args] of waiting) {
      const job = spawn(command, args, { ...surroundings, stdio: ['ignore', 'pipe', 'pipe'] });
      const output = [];
      job.stdout.on('data', (piece) => output.push(piece));
      job.stderr.on('data', (piece) => output.push(piece));
      const [status] = await once(job, 'close');
      process.stdout.write(Buffer.concat(output));
      hasFailed ||= status !== 0;
    }
  };
  await Promise.all(Array.from({ length: Math.ceil(availableParallelism() / 2) }, work));
  if (hasFailed) {
    // Output to a pipe may still be on its way.
    await new Promise((written) => process.stdout.write('', written));
    process.exit(1);
  }
}

const builds = (names, ...options) =>
  names.map((name) => ['node', 'tools/build.ts', name, ...options]);
/** The products and options that a command was given. It ends at the first word it does not know. */
function read(args, options = {}) {
  const { values, positionals } = parseArgs({
    args,
    options,
    allowPositionals: true,
    strict: false,
  });
  const wrongOption = Object.keys(values).find((key) => typeof values[key] !== options[key]?.type);
  const stranger = wrongOption
    ? `--${wrongOption}`
    : positionals.find((word) => ![...products, 'all'].includes(word));
  if (stranger) {
    const hints = Object.keys(options).map((key) => `--${key}`);
    console.error(
      `Not understood: ${stranger}. There are: ${[...products, 'all', ...hints].join(', ')}.`,
    );
    process.exit(1);
  }
  return { names: positionals.includes('all') ? products : positionals, values };
}
const chosen = (names) => (names.length ? names : ['webshop']);
const lint = [
  [
    'eslint',
    '--max-warnings',
    '0',
    '--cache',
    '--cache-location',
    'node_modules/.cache/eslint',
    '.',
  ],
  ['prettier', '--check', '--log-level', 'warn', '--cache', '.'],
  ['node', 'tools/check-imports.ts'],
  ['node', 'tools/check-texts.ts'],
];
const types = [
  ['ngc', '-p', 'tsconfig.app.json', '--noEmit'],
  ['tsc', '-p', 'tsconfig.node.json'],
];
const unit = (args) =>
  run('ng', 'test', ...args.flatMap((arg) => (arg.startsWith('-') ? [arg] : ['--include', arg])));

const journeys = (args) => {
  // A Mac has only one address for the journeys, which another run may be using.
  if (process.platform === 'darwin') {
    run('node', 'platform/main.ts', '--host', '127.0.0.1', '--check');
  }
  run('playwright', 'test', ...args);
};

const commands = {
  /** Builds the named products and serves them with the local platform. */
  start: async (args) => {
    const { names, values } = read(args, { host: { type: 'string' } });
    const served = chosen(names);
    const serve = ['platform/main.ts', ...served, '--host', values.host ?? 'localhost'];
    // Ends here, and not after the build, where another program uses the port.
    run('node', ...serve, '--check');
    console.log(`Building ${served.join(', ')} …`);
    await together(builds(served));
    run('node', ...serve);
  },
  test: async () => {
    await together([...lint, ...types]);
    unit([]);
    await together([
      ...builds(products),
      ...builds(['webshop'], '--company', 'e2e/second-company'),
    ]);
    journeys([]);
  },
  /** `build [PRODUCT …] [--company NAME] [--stats]`; all products when none is named. */
  build: (args) => {
    const { names, values } = read(args, {
      company: { type: 'string' },
      stats: { type: 'boolean' },
    });
    const options = [
      ...(values.company ? ['--company', values.company] : []),
      ...(values.stats ? ['--stats'] : []),
    ];
    return together(builds(names.length ? names : products, ...options));
  },
  /** Live reload of one product, the local platform beside it. */
  dev: (args) => run('node', 'tools/dev.ts', ...chosen(read(args).names)),
  unit,
  e2e: journeys,
  lint: () => together(lint),
  types: () => together(types),
  bench: (args) => run('node', 'tools/bench.ts', ...args),
  platform: (args) => run('node', 'platform/main.ts', ...args),
  look: (args) => run('node', 'tools/look.ts', ...args),
};

const [name, ...args] = process.argv.slice(2);
if (!Object.hasOwn(commands, name)) {
  console.error(`Unknown command. There are: ${Object.keys(commands).join(', ')}.`);
  process.exit(1);
}
if (!isInstalled()) {
  // Warnings about the machine's Node say nothing: the commands run on the project's own.
  run('npm', 'ci', '--no-audit', '--no-fund', '--loglevel', 'error');
}
await commands[name](args);
