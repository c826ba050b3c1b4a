/**
 * Gives TypeScript callers the signature of the untyped `inlineScripts.mjs`.
 */
export function inlineScripts(folder: string): string[];
