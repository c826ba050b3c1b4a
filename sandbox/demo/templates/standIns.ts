/** Stand-ins show a page's content with built-in blocs until the app has the feature module of its real bloc. */

import { readdirSync } from 'node:fs';
import { basename } from 'node:path';
import { type Bag, bag } from '../text.ts';
import { action, type Bloc, bloc, type Config, content, type Node, node, page, titled } from './parts.ts';

const modules = new Set(
  readdirSync(new URL('../../../modules', import.meta.url), { recursive: true, encoding: 'utf8' }).map(
    (file) => basename(file).replace(/\.tsx?$/, ''),
  ),
);

export const hasModule = (name: string): boolean => modules.has(name);

/** A bloc of the given type if the app has `module`, otherwise the stand-in. */
export const blocOrStandIn = (
  module: string,
  type: string,
  properties: Config,
  standIn: () => Bloc[],
  more: Config = {},
): Bloc[] =>
  hasModule(module) ? [bloc(type, [content(`${type}-content`, type, properties, more)])] : standIn();

/** Stand-in for a bloc that is not built yet: a text and some actions. */
export const textStandIn = (id: string, title: Bag, html: Bag, actions: Config[]): Bloc[] => [
  bloc(id, [content(`${id}-text`, 'htmlcontent', { html }, { ...titled(title), actions })], {
    themePreset: 'whitebloc',
  }),
];

export const toProgramme = action(
  bag('See the programme', 'Voir le programme'),
  { target: 'allsessions' },
  false,
);

/** A page of one bloc without properties, with a text as its stand-in. */
export const singleBlocPage = (module: string, type: string, title: Bag, html: Bag): Config =>
  page(
    title,
    blocOrStandIn(module, type, {}, () => textStandIn(type, title, html, [toProgramme])),
  );

/** The action buttons of a record, if the app has the module that provides them. */
export const actionsOf = (module: string): Node[] =>
  hasModule(module) ? [node('EntityActions', 'detail-actions')] : [];
