// The one door to every command. It needs nothing but Node: what the project uses is installed
// first, whenever node_modules does not match the lock file.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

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

/** Runs a command with the project's own tools first on the path; a failure ends everything. */
function run(command, ...args) {
  const path = join(root, 'node_modules/.bin') + delimiter + process.env.PATH;
  const { status, signal } = spawnSync(command, args, {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, PATH: path, NG_CLI_ANALYTICS: 'false' },
    shell: process.platform === 'win32',
  });
  if (status !== 0) {
    process.exit(status ?? (signal === 'SIGINT' ? 0 : 1));
  }
}

const build = (names = products, ...options) => {
  for (const name of names) {
    run('node', 'tools/build.ts', name, ...options);
  }
};
const chosen = (args) => {
  const names = args.includes('all') ? products : args.filter((name) => products.includes(name));
  return names.length ? names : ['webshop'];
};
const lint = () => {
  run(
    'eslint',
    '--max-warnings',
    '0',
    '--cache',
    '--cache-location',
    'node_modules/.cache/eslint',
    '.',
  );
  run('prettier', '--check', '--log-level', 'warn', '--cache', '.');
  run('node', 'tools/check-imports.ts');
  run('node', 'tools/check-texts.ts');
};
const types = () => {
  run('ngc', '-p', 'tsconfig.app.json', '--noEmit');
  run('tsc', '-p', 'tsconfig.node.json');
};
const unit = (args) =>
  run('ng', 'test', ...args.flatMap((arg) => (arg.startsWith('-') ? [arg] : ['--include', arg])));

const commands = {
  /** Builds the named products and serves them with the local platform. */
  start: (args) => {
    const names = chosen(args);
    build(names);
    run('node', 'platform/main.ts', ...names);
  },
  test: () => {
    lint();
    types();
    unit([]);
    build();
    build(['webshop'], '--company', 'e2e/second-company');
    run('playwright', 'test');
  },
  /** `build [PRODUCT …] [--company NAME]`; all products when none is named. */
  build: (args) => {
    const firstOption = args.findIndex((arg) => arg.startsWith('--'));
    const options = firstOption < 0 ? [] : args.splice(firstOption);
    build(args.length ? chosen(args) : products, ...options);
  },
  /** Live reload of one product, the local platform beside it. */
  dev: (args) => run('node', 'tools/dev.ts', ...chosen(args)),
  unit,
  e2e: (args) => run('playwright', 'test', ...args),
  lint,
  types,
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
  run('npm', 'ci', '--no-audit', '--no-fund');
}
commands[name](args);
