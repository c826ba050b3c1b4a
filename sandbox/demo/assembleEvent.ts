/** Merges the content of all features into the data of one event. */

import { importFolder } from '../importFolder.ts';
import { mergeUnique } from '../mergeUnique.ts';
import type { Entity, EventData, Template } from '../model.ts';
import type { DemoContent, DemoEvent, DemoFeature, Ordered } from './feature.ts';
import { baseFields } from './fields.ts';
import { withDetailNodes } from './templates/details.ts';
import { eventMenus, menu } from './templates/menus.ts';
import { type Bloc, type Config, templatesOf } from './templates/parts.ts';

/**
 * Loaded once, on the first import of this module; every event is then assembled from the same
 * list of features.
 */
const features = await importFolder<DemoFeature>('demo/features', 'feature');

const isObject = (value: unknown): value is Config =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Objects are merged key by key; arrays and other values are replaced. */
function deepMerge(base: unknown, changes: unknown): unknown {
  // An undefined change keeps the base, which matters because a feature without `configuration` or
  // `thirdParties` still passes those keys. Null counts as a value and replaces it. For example,
  // {a: {x: 1, y: 2}} changed by {a: {y: 3}} gives {a: {x: 1, y: 3}}.
  if (!isObject(base) || !isObject(changes)) return changes === undefined ? base : changes;
  const merged = Object.entries(changes).map(([key, value]) => [key, deepMerge(base[key], value)]);
  return { ...base, ...Object.fromEntries(merged) };
}

/** Concatenates the lists that have the same key, and passes each result through `finish`. */
function concatByKey<T, R>(
  tables: (Partial<Record<string, T[]>> | undefined)[],
  finish: (list: T[]) => R,
): Record<string, R> {
  const keys = new Set(tables.flatMap((table) => Object.keys(table ?? {})));
  return Object.fromEntries(
    [...keys].map((key) => [key, finish(tables.flatMap((table) => table?.[key] ?? []))]),
  );
}

/**
 * Each entry is a position followed by its items: [[20, 'c'], [10, 'a', 'b']] gives a, b, c.
 * Sorting is stable, so entries with equal positions stay in the order of the features.
 */
const inOrder = <T>(list: Ordered<T>): T[] =>
  list.toSorted(([a], [b]) => a - b).flatMap(([, ...items]) => items);

/**
 * A later record with a known id adds to or overrides the earlier one's fields, one level deep,
 * and keeps the earlier one's place in the list. A feature can therefore extend another's record
 * by giving just the id and the new fields.
 */
function mergeById(records: Entity[]): Entity[] {
  const byId = new Map<string, Entity>();
  for (const record of records) byId.set(record.id, { ...byId.get(record.id), ...record });
  return [...byId.values()];
}

/**
 * Works in steps that depend on their order: it collects pages and menus, appends the blocs that
 * features add to them, inserts detail nodes, and only then wraps each configuration as a
 * template.
 */
function assembleTemplates(event: DemoEvent, contents: DemoContent[]): Template[] {
  const all = <K extends keyof DemoContent>(key: K) => contents.map((content) => content[key]);
  const pages = mergeUnique(all('pages'));
  const menus = eventMenus(concatByKey(all('menuEntries'), inOrder), event.branding.whiteLogo);

  const workspace = all('workspace').flatMap((templates) => templates ?? []);
  const workspaceOf = (type: string) =>
    mergeUnique(
      workspace
        .filter(({ contentType }) => contentType === type)
        .map((one) => ({ [one.tinyUrl]: one.config })),
    );
  // Kept in a variable because the loop below may replace its pages, and the result must contain
  // those replacements.
  const workspacePages = workspaceOf('page');
  const workspaceEntries = inOrder(workspace.flatMap(({ menuEntry }) => (menuEntry ? [menuEntry] : [])));

  for (const [name, blocs] of Object.entries(concatByKey(all('blocs'), inOrder))) {
    // A name is looked up among the menus first, then the workspace pages, then the app's pages,
    // so a menu wins over a page of the same name.
    const templates = [menus, workspacePages].find((table) => name in table) ?? pages;
    const target = templates[name];
    if (!target) throw new Error(`The demo adds blocs to "${name}", which is neither a page nor a menu.`);
    // Puts a copy in the table, so the configuration object that a feature supplied is not
    // changed.
    templates[name] = { ...target, blocs: [...(target.blocs as Bloc[]), ...blocs] };
  }
  // Runs after the blocs were added, so each page arrives here complete. Only the companion's
  // pages can receive detail nodes.
  for (const [name, nodes] of Object.entries(concatByKey(all('detailNodes'), inOrder))) {
    pages[name] = withDetailNodes(name, pages[name], nodes);
  }

  const template = templatesOf(event.tinyUrl, event.calendar.at(-30));
  const templatesOfApp = (application: string, byType: Record<string, Record<string, Config>>) =>
    Object.entries(byType).flatMap(([contentType, configs]) =>
      Object.entries(configs).map(([tinyUrl, config]) => template(application, contentType, tinyUrl, config)),
    );
  return [
    ...templatesOfApp('companion', {
      page: pages,
      contentpage: mergeUnique(all('contentPages')),
      registration: mergeUnique(all('registrationPages')),
      template: mergeUnique(all('itemTemplates')),
      menu: menus,
      config: mergeUnique(all('configTemplates')),
    }),
    ...templatesOfApp('partnerwrk', {
      page: workspacePages,
      contentpage: workspaceOf('contentpage'),
      menu: { mainmenu: menu('workspace-menu', workspaceEntries) },
      config: workspaceOf('config'),
    }),
  ];
}

export function assembleEvent(
  which: 'main' | 'second',
  event: DemoEvent,
  base: Pick<EventData, 'detail' | 'entities'>,
): EventData {
  // What a feature gives to both events comes before what it gives to this one, so the specific
  // content wins where the two are merged.
  const contents = features.flatMap((feature) => [
    feature.both?.(event) ?? {},
    feature[which]?.(event) ?? {},
  ]);
  const detailChanges = contents.map(({ configuration, thirdParties }) => ({ configuration, thirdParties }));
  return {
    detail: detailChanges.reduce<unknown>(deepMerge, base.detail) as EventData['detail'],
    entities: concatByKey([base.entities, ...contents.map(({ entities }) => entities)], mergeById),
    fieldTemplates: concatByKey([baseFields, ...contents.map(({ fields }) => fields)], (fields) => ({
      fields,
    })),
    templates: assembleTemplates(event, contents),
  };
}
