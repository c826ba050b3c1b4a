/** Keeps the demo from linking to feature modules that the app lacks. */

import { readdirSync } from 'node:fs';
import { basename } from 'node:path';

const modules = new Set(
  readdirSync(new URL('../../../modules', import.meta.url), { recursive: true, encoding: 'utf8' }).map(
    (file) => basename(file).replace(/\.tsx?$/, ''),
  ),
);

export const hasModule = (name: string): boolean => modules.has(name);

/** An account's roles put links to the exhibitors' workspace into the menu, so it has none while the app lacks it. */
export const accountRoles = (roles: string[]): string[] =>
  hasModule('module.partnerworkspace') ? roles : [];
