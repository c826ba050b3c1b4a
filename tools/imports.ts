import { posix } from 'node:path';
import { parseSync, Visitor } from 'vite';

/** What a file imports. All paths are relative to the project's root, with forward slashes. */

export interface Import {
  from: string;
  /** A path, or the specifier of a package. */
  to: string;
  isPackage: boolean;
  kind: 'value' | 'type' | 'dynamic';
}

function resolve(from: string, specifier: string): Pick<Import, 'to' | 'isPackage'> {
  const path = specifier.replace(/\?.*$/, '');
  if (path.startsWith('.')) return { to: posix.join(posix.dirname(from), path), isPackage: false };
  // Each alias of package.json is named after its folder, and "/" is the project's root.
  if (/^[#/]/.test(path)) return { to: posix.normalize(path.slice(1)), isPackage: false };
  return { to: path, isPackage: true };
}

export function importsOf(from: string, source: string): Import[] {
  const imports: Import[] = [];
  const add = (specifier: unknown, kind: Import['kind'] = 'value') => {
    if (typeof specifier === 'string') imports.push({ from, kind, ...resolve(from, specifier) });
  };
  new Visitor({
    ImportDeclaration: (node) => add(node.source.value, node.importKind),
    ExportAllDeclaration: (node) => add(node.source.value, node.exportKind),
    ExportNamedDeclaration: (node) => add(node.source?.value, node.exportKind),
    ImportExpression: (node) => add(node.source.type === 'Literal' && node.source.value, 'dynamic'),
    // `typeof import(…)` describes what a dynamic import gives.
    TSImportType: (node) => add(node.source.value, 'dynamic'),
  }).visit(parseSync(from, source).program);
  return imports;
}
