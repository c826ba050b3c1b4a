import { loadModule } from '#app/pages/loading/moduleLoader.ts';

/** Loads every feature and part, so that all are registered and no page still waits for its module. */
export async function loadAllModules(): Promise<void> {
  const paths = Object.keys(import.meta.glob('/modules/**/module.*.{ts,tsx}'));
  const parts = Object.values(import.meta.glob(['/app/pages/items/parts/*.tsx', '!**/*.test.tsx']));
  await Promise.all(parts.map((load) => load()));
  await Promise.all(paths.map((path) => loadModule(path.replace(/^.*\/|\.tsx?$/g, ''))));
}
