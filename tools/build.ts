// Builds one product for one company:
//   node tools/build.ts PRODUCT [--company NAME] [--stats]
// NAME is a folder in companies/, or the path of one. The demo company's files go to dist/PRODUCT,
// any other's to dist/companies/NAME/PRODUCT. With --stats, a file beside that folder lists which
// sources went into which script.
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { basename, join, relative, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { parseArgs } from 'node:util';
import { Architect } from '@angular-devkit/architect';
import { WorkspaceNodeModulesArchitectHost } from '@angular-devkit/architect/node';
import { logging, workspaces, type json } from '@angular-devkit/core';
import { NodeJsSyncHost } from '@angular-devkit/core/node';
import { seedPhoneBuild } from './seed.ts';

/**
 * Runs from top to bottom as a script: it works out the company's folder and the output folder,
 * checks that the company is complete, compiles with Angular's own builder and then finishes the
 * files in the output. Those last steps read, move or add to what `compile` has written, so they
 * come after its success. Missing files, a failed compilation and a phone app without content each
 * end the process with code 1.
 */
const demo = 'companies/demo';
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    company: { type: 'string', default: 'demo' },
    stats: { type: 'boolean', default: false },
  },
});
const [product] = positionals;
/**
 * A slash of either kind makes the value a path: `e2e/second-company` stays as it is, while `demo`
 * becomes `companies/demo`. Through `relative`, `./companies/demo` is recognised as the demo too.
 */
const folder = /[\\/]/.test(values.company)
  ? relative('.', values.company).replaceAll('\\', '/')
  : `companies/${values.company}`;
const isDemo = folder === demo;
/**
 * Only the last part of the path counts: `e2e/second-company` goes to
 * `dist/companies/second-company/webshop`. Companies whose folders share a name also share their
 * output.
 */
const output = isDemo ? `dist/${product}` : `dist/companies/${basename(folder)}/${product}`;

const lacking = ['settings.ts', 'texts.ts', 'brand.css', 'image/AppLogo.png', 'image/favicon.png']
  .map((file) => `${folder}/${file}`)
  .filter((file) => !existsSync(file));
if (lacking.length) {
  console.error(`A company begins as a copy of ${demo}. Not there: ${lacking.join(', ')}`);
  process.exit(1);
}
/**
 * Imported only after the check, since a missing file would end in an import error instead of the
 * message above. As a file URL, the path also works with a drive letter under Windows.
 */
const { company, AppIdentity } = await import(pathToFileURL(resolve(folder, 'settings.ts')).href);

/** The product as angular.json describes it, with the company's folder in place of the demo's. */
async function compile(): Promise<boolean> {
  const files = workspaces.createWorkspaceHost(new NodeJsSyncHost());
  const { workspace } = await workspaces.readWorkspace('angular.json', files);
  const host = new WorkspaceNodeModulesArchitectHost(workspace, process.cwd());
  const target = { project: 'guest', target: 'build', configuration: product };
  // As text, the options can have the demo's folder replaced wherever it occurs, however deeply
  // nested.
  const described = JSON.stringify(await host.getOptionsForTarget(target));
  const options = JSON.parse(described.replaceAll(demo, folder));
  const replaced = isDemo ? [] : ['settings.ts', 'texts.ts'];
  // The empty `browser` puts the files straight into the output folder, where `rewrite` looks for
  // them.
  const overrides: json.JsonObject = {
    ...options,
    progress: false,
    statsJson: values.stats,
    outputPath: { base: output, browser: '' },
    fileReplacements: [
      ...(options.fileReplacements ?? []),
      ...replaced.map((file) => ({ replace: `${demo}/${file}`, with: `${folder}/${file}` })),
    ],
  };
  const logger = new logging.Logger('build');
  logger.subscribe(({ level, message }) => level !== 'info' && console.error(message));
  const run = await new Architect(host).scheduleTarget(target, overrides, { logger });
  const { success } = await run.lastOutput;
  await run.stop();
  return success;
}

function rewrite(name: string, change: (text: string) => string): void {
  const file = join(output, name);
  writeFileSync(file, change(readFileSync(file, 'utf8')));
}

/** Link previews and a phone's home screen read these files without running the app. */
function sign(): void {
  // One pass turns `&` into `&#38;`, and the `&` this adds is not escaped again.
  const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
  const brand = readFileSync(`${folder}/brand.css`, 'utf8');
  // Takes the first match, up to the semicolon. Where the variable is missing this is undefined,
  // and `JSON.stringify` leaves that colour out of the manifest.
  const colour = (name: string) => new RegExp(`--brand-${name}:\\s*([^;]+)`).exec(brand)?.[1];
  const { title, meta_description } = AppIdentity;
  // The replacements are functions because in a plain string, characters such as `$&` in a title
  // would have a special meaning.
  rewrite('index.html', (page) =>
    page
      .replace(/(?<=<title>)[^<]*/, () => escaped(title))
      .replace(
        /name="description" content(="")?/,
        () => `name="description" content="${escaped(meta_description)}"`,
      ),
  );
  rewrite('manifest.json', (text) =>
    JSON.stringify({
      ...JSON.parse(text),
      name: title,
      short_name: title,
      background_color: colour('page'),
      theme_color: colour('frame'),
    }),
  );
}

if (!(await compile())) {
  process.exit(1);
}
if (values.stats) {
  renameSync(join(output, 'browser-stats.json'), `${output}.stats.json`);
}
sign();
if (product === 'app') {
  await seedPhoneBuild(output, company.QuendoServer, isDemo).catch((error) => {
    // Node's `fetch` says little in its own message and keeps the reason in `cause`.
    const reason = error.cause?.message || error.message;
    console.error(`The phone app got no content from ${company.QuendoServer.BaseURI}: ${reason}`);
    process.exit(1);
  });
}
console.log(`Built ${output}`);
