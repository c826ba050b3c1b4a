/**
 * Types the startup size check for TypeScript importers.
 */
export const startupModules: string;
/**
 * Reads `dist/index.html`, so build first.
 */
export function checkStartupSize(): void;
