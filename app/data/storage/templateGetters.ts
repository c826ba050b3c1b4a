/*
 * Looks up display settings, menus and field definitions in the local database of an event or a
 * website. Most getters go through `findTemplate`, which matches a content type and a tiny URL;
 * some return the whole template and others just its `config`. They search again at each call and
 * keep nothing, so a caller has to call again after a sync.
 */
import type { VisualConfiguration } from '#app/types/config.ts';
import type { EventRepository, WebsiteRepository } from '#app/types/database.ts';
import type { FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type { ContentTemplate, PageTemplateConfig } from '#app/types/templates.ts';
import type { TextResources } from '#app/types/texts.ts';

type TemplateDatabase = Pick<EventRepository | WebsiteRepository, 'ready' | 'templates'> | null | undefined;

/**
 * Returns the first template with that type and name. Null if there is none or the database is still loading.
 */
function findTemplate<Config = OpenRecord>(
  data: TemplateDatabase,
  contentType: string,
  tinyUrl: string,
): ContentTemplate<Config> | null {
  // `templates` is optional here despite its type, because a repository has no collections before
  // `ready` resolves.
  const found = data?.templates?.findOne({ contentType, tinyUrl });
  return (found as ContentTemplate<Config> | undefined) ?? null;
}

/**
 * Builds a getter for one named configuration. A missing template and a template without a
 * `config` both give null.
 */
const config =
  <Config>(tinyUrl: string) =>
  (data: TemplateDatabase): Config | null =>
    findTemplate<Config>(data, 'config', tinyUrl)?.config ?? null;

/**
 * Unlike `config`, the getter returns the whole template.
 */
const menu = (tinyUrl: string) => (data: TemplateDatabase) =>
  findTemplate<PageTemplateConfig>(data, 'menu', tinyUrl);

export const getVisualConfiguration = config<VisualConfiguration>('visualconfig');
export const getWebmaster = config<OpenRecord>('webmaster');
export const getTrads = config<{ labels?: TextResources }>('trads');

export function getEventAgenda(data: TemplateDatabase, name?: string | null): OpenRecord | null {
  // Without a name, the agenda is the general configuration of type `config`. Another name is
  // looked up among the templates of type `eventagenda`, with no fallback to the general one.
  if (!name || name === 'event-agenda') return config<OpenRecord>('event-agenda')(data);
  return findTemplate(data, 'eventagenda', name)?.config ?? null;
}

export const getPageFooter = menu('pagefooter');
export const getMobileFooter = menu('mainfooter');
export const getPageHeader = menu('mainheader');
export const getPageMenu = menu('mainmenu');

/** Looks up an event page's template by its tiny URL, for use outside that page. */
export const getEventPage = (
  data: Pick<EventRepository, 'templates'> | null | undefined,
  tinyUrl: string,
): ContentTemplate<PageTemplateConfig> | undefined =>
  data?.templates.findOne({ application: 'companion', contentType: 'page', tinyUrl }) as
    | ContentTemplate<PageTemplateConfig>
    | undefined;

/** The field definitions of an entity kind. The name is case-insensitive. */
export function findFieldTemplate(
  data: EventRepository | null | undefined,
  entityName: string,
): FieldTemplateRecord | undefined {
  const name = entityName.toLowerCase();
  // Both names are lowercased, so `Person` finds `person`. A record without an `entityName` never
  // matches.
  return data?.fieldtemplates.data.find((template) => template.entityName?.toLowerCase() === name);
}
