import type { DatabaseAdapter } from '#app/types/database.ts';

/** Databases for tests: their texts stand in `files`, by name. */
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
