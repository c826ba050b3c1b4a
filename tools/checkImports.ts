/** Checks every import of the project against the rules of `importRules.ts`. Run from the project's root. */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { checkImports } from './importRules.ts';

/**
 * Folders that don't exist are filtered out, as reading one would throw. Paths become relative
 * with forward slashes on every system: `app\lists\a.tsx` turns into `app/lists/a.tsx`.
 */
const paths = ['app', 'modules', 'lib', 'scripts']
  .filter((folder) => existsSync(folder))
  .flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((path) => `${folder}/${path}`),
  )
  .map((path) => path.replaceAll('\\', '/'))
  .filter((path) => /\.tsx?$/.test(path));

const violations = checkImports(Object.fromEntries(paths.map((path) => [path, readFileSync(path, 'utf8')])));
for (const violation of violations) console.error(violation);
if (violations.length > 0) {
  console.error(`${violations.length} import rule(s) broken: see docs/architecture.md.`);
  // Setting the code instead of exiting lets the messages above be written out before the process
  // ends as failed.
  process.exitCode = 1;
} else {
  console.log(`Checked the imports of ${paths.length} files.`);
}
