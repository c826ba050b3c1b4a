import type { DatabaseAdapter } from '#app/types/database.ts';

/** An in-memory adapter for tests: each database's text is stored in `files`, by name. */
export function memoryAdapter(
  files = new Map<string, string>(),
): DatabaseAdapter & { files: Map<string, string> } {
  return {
    files,
    loadDatabase: async (name) => files.get(name) ?? '',
    saveDatabase: async (name, text) => void files.set(name, text),
    deleteDatabase: async (name) => void files.delete(name),
  };
}
