// Guards the direction of imports. Loading on demand and importing a type count like any other import.
import { globSync, readFileSync } from 'node:fs';
import { dirname, join, normalize, relative } from 'node:path/posix';
import ts from 'typescript';

/**
 * Reads the imports of all sources but the specs and collects complaints of three kinds: a file
 * without a place in the order, an import that is not allowed, and a cycle. `importsOf` finds the
 * imports of a file, `isAllowed` judges each of them, and `findCycles` walks first the folders and
 * then the files. Paths are relative to `root` with forward slashes throughout, since they are
 * compared as text. Everything is gathered before the script prints it and ends with code 1.
 */
const root = 'src/app';

/** From the ground up: a folder may import only those before it. A file has its longest match. */
const order = [
  ...['core', 'server', 'store', 'dialogs', 'shell'],
  // What features offer each other.
  ...['account/access', 'content/opinions'],
  ...['locations/data', 'locations/parts', 'locations/sheets', 'menu/catalogue', 'loyalty/client'],
  ...['content/lists'],
  ...['webshop/rules', 'webshop/sheets', 'webshop/order', 'webshop/guards'],
  ...['inhouse/table', 'checkout/payment'],
  // Their screens.
  ...['menu', 'locations', 'checkout', 'webshop', 'inhouse', 'grouporder'],
  ...['loyalty', 'content', 'account'],
  ...['sot/service', 'sot/ordering', 'sot/checkout', 'sot'],
  // What puts a product together.
  ...['shell/start', 'shell/layout', 'shell/app'],
];
/** All that the kiosk shares with the guest's products. */
const forKiosk = ['core', 'server', 'store', 'dialogs', 'shell', 'menu/catalogue'];

interface Import {
  target: string;
  onDemand: boolean;
  /** Runs before the importing file does: neither a type nor loaded on demand. */
  isEager: boolean;
}

const files = globSync(`${root}/**/*.ts`, { exclude: (name) => name.endsWith('.spec.ts') }).map(
  (file) => relative(root, file.replaceAll('\\', '/')),
);
const known = new Set(files);

/**
 * From `menu/list.ts`, `./data` is looked up as `menu/data.ts`, then as `menu/data/index.ts`. A
 * package's name leads to no known file, so the result is undefined and `importsOf` leaves it out.
 */
function resolve(from: string, specifier: string): string | undefined {
  const path = normalize(join(dirname(from), specifier));
  return [path + '.ts', join(path, 'index.ts')].find((candidate) => known.has(candidate));
}

function importsOf(file: string): Import[] {
  const source = ts.createSourceFile(
    file,
    readFileSync(join(root, file), 'utf8'),
    ts.ScriptTarget.Latest,
  );
  const found: Import[] = [];
  const add = (specifier: ts.Node, onDemand: boolean, isType = false) => {
    // An address put together at run time is no string literal and is passed over.
    const target = ts.isStringLiteral(specifier) && resolve(file, specifier.text);
    if (target) {
      found.push({ target, onDemand, isEager: !onDemand && !isType });
    }
  };
  const isTypeOnly = (node: ts.ImportDeclaration) => {
    const clause = node.importClause;
    const names = clause?.namedBindings;
    // True for `import type { A }` and for `import { type A, type B }`. One name without `type`, a
    // default import or an empty list makes the import eager.
    return (
      clause?.phaseModifier === ts.SyntaxKind.TypeKeyword ||
      (!!names &&
        !clause.name &&
        ts.isNamedImports(names) &&
        names.elements.length > 0 &&
        names.elements.every((element) => element.isTypeOnly))
    );
  };
  const visit = (node: ts.Node): void => {
    if (ts.isImportDeclaration(node)) {
      add(node.moduleSpecifier, false, isTypeOnly(node));
    } else if (ts.isExportDeclaration(node) && node.moduleSpecifier) {
      add(node.moduleSpecifier, false, node.isTypeOnly);
    } else if (ts.isCallExpression(node) && node.expression.kind === ts.SyntaxKind.ImportKeyword) {
      add(node.arguments[0], true);
    }
    // Goes down into every node, because `import()` may stand deep inside a function.
    ts.forEachChild(node, visit);
  };
  visit(source);
  return found;
}

/**
 * `menu/catalogue/a.ts` fits both `menu` and `menu/catalogue`, and the longer one wins. The added
 * slash keeps a folder from matching others that merely begin with its name. Without a match the
 * result is undefined.
 */
const placeOf = (file: string) =>
  order.filter((folder) => file.startsWith(folder + '/')).sort((a, b) => b.length - a.length)[0];
const isKiosk = (file: string) => file.startsWith('sot/');
const imports = new Map(files.map((file) => [file, importsOf(file)]));
/**
 * A screen is whatever a routes file loads on demand.
 */
const screens = new Set(
  files
    .filter((file) => file.endsWith('.routes.ts'))
    .flatMap((file) => imports.get(file)!.filter(({ onDemand }) => onDemand))
    .map(({ target }) => target),
);
const complaints: string[] = [];

/**
 * The first rule that applies decides. Screens may be imported by routes files only, even for a
 * type. The comparison with `forKiosk` is exact: `shell` is on the list, but a file in
 * `shell/start` has that as its place and is refused.
 */
function isAllowed(file: string, target: string): boolean {
  if (screens.has(target) && !file.endsWith('.routes.ts')) return false;
  if (isKiosk(file) && !isKiosk(target)) return forKiosk.includes(placeOf(target));
  if (isKiosk(target) && !isKiosk(file)) return file.endsWith('product-parts.sot.ts');
  // The same place is allowed too. `checkout` may import `menu`, which comes before it, but not
  // the other way round.
  return order.indexOf(placeOf(target)) <= order.indexOf(placeOf(file));
}

const folders = new Map<string, Set<string>>();
for (const [file, found] of imports) {
  if (!placeOf(file)) complaints.push(`${file} has no place in the order`);
  const needed = folders.get(dirname(file)) ?? new Set();
  // Entered even when nothing is needed, so that every folder is a starting point for
  // `findCycles`.
  folders.set(dirname(file), needed);
  for (const { target } of found) {
    if (!isAllowed(file, target)) complaints.push(`${file} may not import ${target}`);
    if (dirname(target) !== dirname(file) && !/^(core|store)\//.test(target))
      needed.add(dirname(target));
  }
}

function findCycles(nodes: string[], next: (node: string) => Iterable<string>): void {
  const done = new Set<string>();
  const visit = (node: string, path: string[]): void => {
    // `path` is the way that led here. Meeting one of its nodes again closes a cycle, reported
    // from that node on, as in `a -> b -> a`.
    if (path.includes(node)) {
      complaints.push(`cycle: ${[...path.slice(path.indexOf(node)), node].join(' -> ')}`);
    } else if (!done.has(node)) {
      for (const target of next(node)) visit(target, [...path, node]);
      // Marked only after all it leads to. A node reached by two separate ways is then walked once
      // and is not taken for a cycle.
      done.add(node);
    }
  };
  nodes.forEach((node) => visit(node, []));
}
findCycles([...folders.keys()], (folder) => folders.get(folder) ?? []);
// Between files only eager imports count, as the others do not run the target while the file
// loads. The folders above are held to more: there, types and loading on demand count as well.
findCycles(files, (file) =>
  imports
    .get(file)!
    .filter(({ isEager }) => isEager)
    .map(({ target }) => target),
);

if (complaints.length) {
  console.error(complaints.join('\n'));
  process.exit(1);
}
