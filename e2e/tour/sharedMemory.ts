import { createHash } from 'node:crypto';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { inject } from 'vitest';
import type { TestProject } from 'vitest/node';

/**
 * What the tours of one run have seen. They run in processes of their own and meet mostly the same pages, so each leaves
 * an empty file for what it has taken on.
 */

declare module 'vitest' {
  interface ProvidedContext {
    toursFolder: string;
  }
}

/** Called once per run, by the configuration of the tests. */
export default function setup({ provide }: TestProject): () => void {
  const folder = mkdtempSync(join(tmpdir(), 'tours-'));
  provide('toursFolder', folder);
  return () => rmSync(folder, { recursive: true });
}

/** Whether no tour has seen it. From now on one has. */
export function isNew(kind: 'content' | 'structure', value: string): boolean {
  const name = `${kind}-${createHash('sha256').update(value).digest('hex')}`;
  try {
    writeFileSync(join(inject('toursFolder'), name), '', { flag: 'wx' });
    return true;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'EEXIST') return false;
    throw error;
  }
}
