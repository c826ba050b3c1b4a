/** Keeps the demo from linking to feature modules that the app lacks. */

import { readdirSync } from 'node:fs';
import { basename } from 'node:path';

const modules = new Set(
  readdirSync(new URL('../../../modules', import.meta.url), { recursive: true, encoding: 'utf8' }).map(
    (file) => basename(file).replace(/\.tsx?$/, ''),
  ),
);

export const hasModule = (name: string): boolean => modules.has(name);
