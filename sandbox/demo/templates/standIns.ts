/** Stand-ins show a page's content with built-in blocs until the app has the feature module of its real bloc. */

import { readdirSync } from 'node:fs';
import { basename } from 'node:path';
import { bag } from '../text.ts';
import { action, type Bloc, bloc, type Config, content } from './parts.ts';

const modules = new Set(
  readdirSync(new URL('../../../modules', import.meta.url), { recursive: true, encoding: 'utf8' }).map(
    (file) => basename(file).replace(/\.tsx?$/, ''),
  ),
);

export const hasModule = (name: string): boolean => modules.has(name);

/** An account's roles put links to the exhibitors' workspace into the menu, so it has none while the app lacks it. */
export const accountRoles = (roles: string[]): string[] =>
  hasModule('module.partnerworkspace') ? roles : [];

/** A bloc of the given type if the app has `module`, otherwise the stand-in. */
export const blocOrStandIn = (
  module: string,
  type: string,
  properties: Config,
  standIn: () => Bloc[],
  more: Config = {},
): Bloc[] =>
  hasModule(module) ? [bloc(type, [content(`${type}-content`, type, properties, more)])] : standIn();

export const toProgramme = action(
  bag('See the programme', 'Voir le programme'),
  { target: 'allsessions' },
  false,
);
