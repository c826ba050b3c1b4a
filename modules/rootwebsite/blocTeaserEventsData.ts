import { websiteEventsDataSource } from '#app/data/endpoints/rootWebsiteApi.ts';
import { convertFromOldFormat } from '#app/data/filters/legacyFilterConverter.ts';
import type { Selects } from '#app/data/requests/frontEntityDataSource.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { getBlocTemplate } from '#app/pages/pageService.ts';
import type { WebsiteRepository } from '#app/types/database.ts';
import type { FilterExpression, QueryExpression } from '#app/types/filters.ts';
import type { BlocDataInit } from '#app/types/pages.ts';
import type { EventDetail, OpenRecord } from '#app/types/records.ts';
import type { RootWebsiteState } from '#app/types/state.ts';
import type { BlocContent, ItemTemplateConfig } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';

/** Loads the events that a "teaserevents" bloc lists. */

/** Item templates read these records as they are, with paths such as "event.city". */
export type WebsiteEvent = { id: string; event: EventDetail & { eventKey?: string } };

export interface TeaserEventsState {
  itemtemplate?: ItemTemplateConfig;
  /** Undefined until the first response. */
  events?: WebsiteEvent[];
  /** True while the events come from the cache and the server has not confirmed them. */
  isOld?: boolean;
  /** Asks the server again. Set when the first request has failed and there are no events to show. */
  retry?: (() => Promise<void>) | undefined;
}

export interface TeaserEventsProperties {
  template?: ItemTemplateConfig;
  templateProperties?: OpenRecord;
  allowEmpty?: boolean;
  emptyMessage?: LanguageBag;
  minCarouselItems?: number;
  disableNavigation?: boolean;
  filterexpr?: FilterExpression[];
  where?: QueryExpression;
  sort?: { propName?: string };
}

const selects: Selects = {
  id: true,
  event: { $all: true, tenant: { id: true, tenantKey: true }, websites: false },
};

async function fetchEvents(
  website: RootWebsiteState,
  content: BlocContent<TeaserEventsProperties>,
): Promise<WebsiteEvent[]> {
  const { requestManager, customerid, websiteid } = website;
  if (!requestManager || !customerid || !websiteid) throw new Error('no website to list the events of');
  const { filterexpr, where, sort } = content.properties ?? {};
  const { data } = await websiteEventsDataSource(requestManager, customerid, websiteid).query({
    selects,
    where: where ?? (filterexpr && convertFromOldFormat(filterexpr)),
    order: [sort?.propName ? { by: sort.propName, desc: true } : { by: 'event.startDate' }],
  });
  return data.flatMap(({ event, ...record }) => (event ? [{ ...record, event }] : []));
}

interface CachedList {
  /** Id of the bloc's content. */
  id: string;
  events: WebsiteEvent[];
}

/** Each bloc's last list, cached in the website's database so that users can reach their event offline. */
const cachedLists = (data: WebsiteRepository) => data.db.addCollection<CachedList>('websiteeventlists', 'id');

async function cacheList(data: WebsiteRepository, list: CachedList): Promise<void> {
  const lists = cachedLists(data);
  if (lists.findOne(list)) return;
  lists.replace(list);
  // `save` logs its own errors, and this is only a cache.
  await data.save().catch(() => {});
}

export const blocTeaserEventsData: BlocDataInit<TeaserEventsProperties, TeaserEventsState> = (
  _page,
  blocState,
  content,
  { rootwebsite },
  update,
) => {
  const { data } = rootwebsite;
  blocState.itemtemplate = getBlocTemplate(data, content);
  if (!data) return undefined;
  const { id } = content;
  if (blocState.events?.length && !blocState.isOld) {
    // A sync may have rebuilt the database, which empties the cache.
    cacheList(data, { id, events: blocState.events });
    return undefined;
  }
  blocState.events ??= cachedLists(data).findOne({ id })?.events;
  blocState.isOld = true;
  const load = (): Promise<void> =>
    fetchEvents(rootwebsite, content).then(
      (events) => {
        update({ ...blocState, events, isOld: false, retry: undefined });
        return cacheList(data, { id, events });
      },
      (error) => {
        getLogger('Data').error('error getting events', error);
        if (!blocState.events) update({ ...blocState, retry: load });
      },
    );
  return load();
};
