/**
 * Types compressFiles.mjs for TypeScript; the promise resolves once all copies are written.
 */
export function compressFiles(folder: string): Promise<void>;
