import type { ComponentType } from 'react';
import { asyncParts } from '../loading/asyncParts.ts';
import { loadModule } from '../loading/moduleLoader.ts';
import type { ItemTemplateProps } from './itemTypes.ts';

/**
 * Registry of the components (parts) that item templates can use besides HTML elements. Feature modules
 * register theirs when they load; rendering a part that is not registered yet loads its module.
 */

/** Renders one node. It receives the item template's props, overridden by the node's `properties`. */
export type ItemTemplatePart = ComponentType<ItemTemplateProps>;

const parts = new Map<string, ItemTemplatePart>();

const moduleOfPart = new Map(
  Object.entries(asyncParts).flatMap(([module, names]) => names.map((name) => [name, module])),
);
const loading = new Map<string, Promise<void>>();

export function registerItemTemplatePart<P extends ItemTemplateProps>(
  name: string,
  component: ComponentType<P>,
): void {
  // The part's extra props come from its node's `properties`, which are untyped.
  parts.set(name, component as ComponentType<never> as ItemTemplatePart);
}

export const getItemTemplatePart = (name: string): ItemTemplatePart | undefined => parts.get(name);

export const getPartModuleName = (name: string): string | undefined => moduleOfPart.get(name);

/** Whether the part belongs to a module that has not been loaded yet. */
export const hasAsyncItemTemplatePart = (name: string): boolean => !parts.has(name) && moduleOfPart.has(name);

async function load(name: string): Promise<void> {
  const module = moduleOfPart.get(name);
  try {
    await loadModule(module);
    if (!parts.has(name)) throw new Error(`${module} does not register the item template part "${name}"`);
  } finally {
    // Lets the next render retry.
    loading.delete(name);
  }
}

/** Loads the module that registers the part. */
export function loadAsyncItemTemplatePart(name: string): Promise<void> {
  const started = loading.get(name) ?? load(name);
  loading.set(name, started);
  return started;
}
