import type { ComponentType } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import {
  commonTeasersModule,
  eventMessagesTeaserModule,
  eventthemesModule,
  type ModuleLoader,
  mapwizeModule,
  moduleNameOf,
  networkingModule,
  networkingTeasersModule,
  pictureGalleryItemModule,
  userModule,
} from '../loading/moduleLoader.ts';
import type { ItemTemplateProps } from './itemTypes.ts';

/**
 * Registry of the components (parts) that item templates can use besides HTML elements. Feature modules
 * register theirs when they load; rendering a part that is not registered yet loads its module.
 */

/** Renders one node. It receives the item template's props, overridden by the node's `properties`. */
export type ItemTemplatePart = ComponentType<ItemTemplateProps>;

const parts = new Map<string, ItemTemplatePart>();

const partsOfModules: [load: ModuleLoader, names: string[]][] = [
  [pictureGalleryItemModule, ['picturegallery']],
  [mapwizeModule, ['showonmap']],
  [
    commonTeasersModule,
    [
      'entityactions.session',
      'sessionitemaction',
      'sessionitemspeakers',
      'sessionitemeventthemes',
      'sessionitemexhibitors',
      'sessionmessageitemaction',
      'exhibitoritemeventthemes',
      'exhibitoritemaction',
      'entityactions.exhibitor',
    ],
  ],
  [eventthemesModule, ['eventthemes', 'eventthemespreferenceskeys']],
  [networkingModule, ['entityactions.person']],
  [networkingTeasersModule, ['PersonPreferences', 'ContactItemActions']],
  [userModule, ['agendaitempersons', 'agendaitemactions']],
  [eventMessagesTeaserModule, ['EventMessageItemAction', 'EventMessageText', 'entityactions.eventmessage']],
];

const loaders = new Map(partsOfModules.flatMap(([load, names]) => names.map((name) => [name, load])));
const loading = new Map<string, Promise<boolean>>();

export function registerItemTemplatePart<P extends ItemTemplateProps>(
  name: string,
  component: ComponentType<P>,
): void {
  // The part's extra props come from its node's `properties`, which are untyped.
  parts.set(name, component as ComponentType<never> as ItemTemplatePart);
}

export const getItemTemplatePart = (name: string): ItemTemplatePart | undefined => parts.get(name);

export function getPartModuleName(name: string): string | undefined {
  const loader = loaders.get(name);
  return loader && moduleNameOf(loader);
}

/** Whether the part belongs to a module that has not been loaded yet. */
export const hasAsyncItemTemplatePart = (name: string): boolean => !parts.has(name) && loaders.has(name);

async function load(name: string): Promise<boolean> {
  try {
    await loaders.get(name)?.();
  } catch (error) {
    getLogger('UI').warn(`the item template part ${name} cannot be loaded`, error);
  }
  // Lets the next render retry.
  loading.delete(name);
  return parts.has(name);
}

/** Loads the part's module, and resolves with whether the part is now registered. */
export function loadAsyncItemTemplatePart(name: string): Promise<boolean> {
  const started = loading.get(name) ?? load(name);
  loading.set(name, started);
  return started;
}
