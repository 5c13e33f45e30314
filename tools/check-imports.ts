// Guards the direction of imports: features -> shell, dialogs -> store, server -> core. Types may
// point anywhere, since nothing of them is left at run time.
import { globSync, readFileSync } from 'node:fs';
import { dirname, join, normalize, relative } from 'node:path';
import ts from 'typescript';

const root = 'src/app';
const layers: Record<string, number> = { core: 0, store: 1, server: 1, shell: 2, dialogs: 2 };
const featureLayer = 3;
/** These put the parts together, so they may name any of them. */
const composition = /^shell\/product-parts(\.\w+)?\.ts$|\.routes\.ts$/;

interface Import {
  target: string;
  onDemand: boolean;
}

const files = globSync(`${root}/**/*.ts`, { exclude: (name) => name.endsWith('.spec.ts') }).map(
  (file) => relative(root, file),
);
const known = new Set(files);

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
  const add = (specifier: ts.Node, onDemand: boolean) => {
    const target = ts.isStringLiteral(specifier) && resolve(file, specifier.text);
    if (target) {
      found.push({ target, onDemand });
    }
  };
  const isTypeOnly = (node: ts.ImportDeclaration) => {
    const clause = node.importClause;
    const names = clause?.namedBindings;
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
    if (ts.isImportDeclaration(node) && !isTypeOnly(node)) {
      add(node.moduleSpecifier, false);
    } else if (ts.isExportDeclaration(node) && node.moduleSpecifier && !node.isTypeOnly) {
      add(node.moduleSpecifier, false);
    } else if (ts.isCallExpression(node) && node.expression.kind === ts.SyntaxKind.ImportKeyword) {
      add(node.arguments[0], true);
    }
    ts.forEachChild(node, visit);
  };
  visit(source);
  return found;
}

const area = (file: string) => file.split('/')[0];
const layer = (file: string) => layers[area(file)] ?? featureLayer;
const imports = new Map(files.map((file) => [file, importsOf(file)]));
const screens = new Set(
  files
    .filter((file) => file.endsWith('.routes.ts'))
    .flatMap((file) => imports.get(file)!.filter(({ onDemand }) => onDemand))
    .map(({ target }) => target),
);
const complaints: string[] = [];

for (const [file, found] of imports) {
  if (composition.test(file)) {
    continue;
  }
  for (const { target, onDemand } of found) {
    const upward = layer(target) > layer(file) && !onDemand && !composition.test(target);
    const sideways = layer(file) === 1 && layer(target) === 1 && area(file) !== area(target);
    if (upward || sideways) {
      complaints.push(`${file} may not import ${target}`);
    } else if (screens.has(target) && area(target) !== area(file) && layer(file) === featureLayer) {
      complaints.push(`${file} may not import the screen ${target} of another feature`);
    }
  }
}

const state = new Map<string, 'open' | 'done'>();
function findCycle(file: string, path: string[]): void {
  state.set(file, 'open');
  for (const { target, onDemand } of imports.get(file)!) {
    if (onDemand) {
      continue;
    }
    if (state.get(target) === 'open') {
      const cycle = [...path.slice(path.indexOf(target)), target];
      complaints.push(`cycle: ${cycle.join(' -> ')}`);
    } else if (!state.has(target)) {
      findCycle(target, [...path, target]);
    }
  }
  state.set(file, 'done');
}
files.filter((file) => !state.has(file)).forEach((file) => findCycle(file, [file]));

if (complaints.length) {
  console.error(complaints.join('\n'));
  process.exit(1);
}
