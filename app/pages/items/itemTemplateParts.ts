import type { ComponentType } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import {
  commonTeasersModule,
  eventMessagesTeaserModule,
  eventthemesModule,
  mapwizeModule,
  networkingModule,
  pictureGalleryItemModule,
  userModule,
} from '../loading/moduleLoader.ts';
import type { ItemTemplateProps } from './itemTypes.ts';

/**
 * The components that item templates name beside plain elements. Feature modules register theirs when they are
 * loaded; a node that names a part of a module which isn't there yet has it fetched.
 */

/** Draws a node by itself; it gets all that the node is drawn from, and the node's properties over it. */
export type ItemTemplatePart = ComponentType<ItemTemplateProps>;

const parts = new Map<string, ItemTemplatePart>();

const partsOfModules: [load: () => Promise<unknown>, names: string[]][] = [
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
  [userModule, ['agendaitempersons', 'agendaitemactions']],
  [eventMessagesTeaserModule, ['EventMessageItemAction', 'EventMessageText']],
];

const loaders = new Map(partsOfModules.flatMap(([load, names]) => names.map((name) => [name, load])));
const loading = new Map<string, Promise<boolean>>();

export function registerItemTemplatePart<P extends ItemTemplateProps>(
  name: string,
  component: ComponentType<P>,
): void {
  // What the part reads beyond the common props are its node's properties.
  parts.set(name, component as ComponentType<never> as ItemTemplatePart);
}

export const getItemTemplatePart = (name: string): ItemTemplatePart | undefined => parts.get(name);

/** Whether a module that isn't loaded yet registers the part. */
export const hasAsyncItemTemplatePart = (name: string): boolean => !parts.has(name) && loaders.has(name);

async function load(name: string): Promise<boolean> {
  try {
    await loaders.get(name)?.();
  } catch (error) {
    getLogger('UI').warn(`the item template part ${name} cannot be loaded`, error);
  }
  // The next one who draws it tries again.
  loading.delete(name);
  return parts.has(name);
}

/** Fetches what registers the part; resolves with whether it is there. */
export function loadAsyncItemTemplatePart(name: string): Promise<boolean> {
  const started = loading.get(name) ?? load(name);
  loading.set(name, started);
  return started;
}
