import { loadModule } from '#app/pages/loading/moduleLoader.ts';

/** Loads every feature, so that all blocs and parts are registered and no page still waits for its module. */
export async function loadAllModules(): Promise<void> {
  const paths = Object.keys(import.meta.glob('/modules/**/module.*.{ts,tsx}'));
  await Promise.all(paths.map((path) => loadModule(path.replace(/^.*\/|\.tsx?$/g, ''))));
}
