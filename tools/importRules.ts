import { posix } from 'node:path';
import { type Import, importsOf } from './imports.ts';

/** Which file may import which; circles among files are left to the linter. Paths are those of `imports.ts`. */

/** Highest first. A file imports from its own row or a later one. "app/*" is the files in "app/" itself. */
const layers = [
  ['app/*', 'scripts/'],
  ['modules/'],
  ['app/shell/', 'app/forms/', 'app/lists/'],
  ['app/pages/'],
  ['app/core/'],
  ['app/data/sync/'],
  ['app/data/queue/'],
  ['app/data/storage/'],
  ['app/data/endpoints/'],
  ['app/data/requests/'],
  ['app/data/filters/'],
  ['app/data/*', 'app/signin/'],
  ['app/components/'],
  ['app/platform/'],
  // Workers have no document, so they only get plain helpers and types.
  ['lib/'],
  ['app/helpers/'],
  ['app/types/'],
  ['assets/'],
];

/** Tests, their helpers and tooling: they may import anything, and product code imports none of them. */
const developmentOnly = [
  /^(sandbox|e2e|bench|tools)\//,
  /^[^/]+$/,
  /\.(test|bench)\.\w+$/,
  /(^|\/)testing\//,
  /(^|\/)(fake|test)[A-Z][^/]*$/,
];
const testPackages = /^(vitest|@testing-library|playwright-core|fake-indexeddb|jsdom)(\/|$)/;

const isDevelopmentOnly = (path: string) => developmentOnly.some((pattern) => pattern.test(path));
const featureOf = (path: string) => /^modules\/[^/]+(?=\/)/.exec(path)?.[0];

function layerOf(path: string): number | undefined {
  const holds = (folder: string) =>
    folder.endsWith('*') ? posix.dirname(path) === posix.dirname(folder) : path.startsWith(folder);
  const row = layers.findIndex((folders) => folders.some(holds));
  return row < 0 ? undefined : row;
}

/** Why an import of product code is refused, if it is. */
function refusal({ from, to, isPackage, kind }: Import): string | undefined {
  if (isPackage ? testPackages.test(to) : isDevelopmentOnly(to)) return 'product code imports no test code';
  if (isPackage) return undefined;
  const [own, other] = [layerOf(from), layerOf(to)];
  if (own === undefined || other === undefined) return 'the folder has no layer in tools/importRules.ts';
  if (other < own) return 'imports point down';
  const feature = featureOf(to);
  if (!feature || feature === featureOf(from) || to.startsWith(`${feature}/shared/`)) return undefined;
  const loadsEntry = kind === 'dynamic' && /\/module\.[^/]+$/.test(to);
  return loadsEntry ? undefined : `only ${feature}/shared/ is open to others`;
}

/** One circle for each edge that leads back to a node of the current search path. */
function findCircles(edges: (readonly [from: string, to: string])[]): string[][] {
  const targets = new Map<string, Set<string>>();
  for (const [from, to] of edges) targets.set(from, (targets.get(from) ?? new Set<string>()).add(to));
  const circles: string[][] = [];
  const done = new Set<string>();
  const visit = (node: string, path: string[]) => {
    if (path.includes(node)) {
      circles.push([...path.slice(path.indexOf(node)), node]);
    } else if (!done.has(node)) {
      for (const target of targets.get(node) ?? []) visit(target, [...path, node]);
      done.add(node);
    }
  };
  for (const node of targets.keys()) visit(node, []);
  return circles;
}

/** The violations in a set of source texts by path, one line each. */
export function checkImports(sources: Record<string, string>): string[] {
  const imports = Object.entries(sources)
    .filter(([path]) => !isDevelopmentOnly(path))
    .flatMap(([path, source]) => importsOf(path, source));
  const refused = imports.flatMap((entry) => {
    const reason = refusal(entry);
    return reason ? [`${entry.from} imports ${entry.to}: ${reason}`] : [];
  });

  // Types leave nothing in a bundle, so two features may know each other's.
  const featureEdges = imports.flatMap(({ from, to, kind }) => {
    const [own, other] = [featureOf(from), featureOf(to)];
    return kind === 'value' && own && other && own !== other ? [[own, other] as const] : [];
  });
  return [
    ...refused,
    ...findCircles(featureEdges).map((circle) => `${circle.join(' → ')}: load one feature on demand`),
  ];
}
