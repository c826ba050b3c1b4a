import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

/**
 * Imports every source file of a folder of the sandbox, in alphabetical order, and returns the export `name` of
 * those that have one. A feature therefore adds a file and edits no list.
 */
export async function importFolder<T>(folder: string, name: string): Promise<T[]> {
  const path = join(import.meta.dirname, folder);
  const files = readdirSync(path, { recursive: true, encoding: 'utf8' }).filter(
    (file) => file.endsWith('.ts') && !file.endsWith('.test.ts'),
  );
  const modules: Record<string, T | undefined>[] = await Promise.all(
    files.sort().map((file) => import(/* @vite-ignore */ pathToFileURL(join(path, file)).href)),
  );
  return modules.flatMap((exports) => exports[name] ?? []);
}
