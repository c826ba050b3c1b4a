import { websiteEventsDataSource } from '#app/data/endpoints/rootWebsiteApi.ts';
import { convertFromOldFormat } from '#app/data/filters/legacyFilterConverter.ts';
import type { Selects } from '#app/data/requests/frontEntityDataSource.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { getBlocTemplate } from '#app/pages/pageService.ts';
import type { WebsiteRepository } from '#app/types/database.ts';
import type { FilterExpression, QueryExpression } from '#app/types/filters.ts';
import type { BlocCatalogEntry, BlocState } from '#app/types/pages.ts';
import type { EventDetail, OpenRecord } from '#app/types/records.ts';
import type { RootWebsiteState } from '#app/types/state.ts';
import type { BlocContent } from '#app/types/templates.ts';

/** The events of a website, as one of its blocs lists them. */

export type ListedEvent = EventDetail & { eventKey?: string };

export interface TeaserEventsState extends BlocState {
  /** Absent until the first answer. */
  events?: ListedEvent[];
  /** They are those of an earlier start: the server hasn't told yet what has changed since. */
  isOld?: boolean;
}

export interface TeaserEventsProperties extends OpenRecord {
  filterexpr?: FilterExpression[];
  where?: QueryExpression;
  sort?: { propName?: string };
}

const selects: Selects = {
  id: true,
  event: { $all: true, tenant: { id: true, tenantKey: true }, websites: false },
};

async function fetchEvents(website: RootWebsiteState, content: BlocContent): Promise<ListedEvent[]> {
  const { requestManager, customerid, websiteid } = website;
  if (!requestManager || !customerid || !websiteid) throw new Error('no website to list the events of');
  const { filterexpr, where, sort } = (content.properties ?? {}) as TeaserEventsProperties;
  const { data } = await websiteEventsDataSource(requestManager, customerid, websiteid).query({
    selects,
    where: where ?? (filterexpr && convertFromOldFormat(filterexpr)),
    order: [sort?.propName ? { by: sort.propName, desc: true } : { by: 'event.startDate' }],
  });
  return data.flatMap(({ event }) => (event ? [event] : []));
}

interface KeptList {
  /** Of the bloc's content. */
  id: string;
  events: ListedEvent[];
}

/** What each bloc listed last, in the website's own database: without a network people still get to their event. */
const keptLists = (data: WebsiteRepository) => data.db.addCollection<KeptList>('eventlists', 'id');

async function keep(data: WebsiteRepository, list: KeptList): Promise<void> {
  const lists = keptLists(data);
  if (lists.findOne(list)) return;
  lists.replace(list);
  // The save itself logs why it fails, and the list is only for later.
  await data.save().catch(() => {});
}

export const blocTeaserEventsData: NonNullable<BlocCatalogEntry['datainit']> = (
  _page,
  blocState: TeaserEventsState,
  content,
  { rootwebsite },
  update,
) => {
  const { data } = rootwebsite;
  blocState.itemtemplate = getBlocTemplate(data, content);
  if (!data) return undefined;
  const { id } = content;
  if (blocState.events?.length && !blocState.isOld) {
    // A sync may have built the database again.
    keep(data, { id, events: blocState.events });
    return undefined;
  }
  blocState.events ??= keptLists(data).findOne({ id })?.events;
  blocState.isOld = true;
  return fetchEvents(rootwebsite, content).then(
    (events) => {
      update({ ...blocState, events, isOld: false });
      return keep(data, { id, events });
    },
    (error) => {
      getLogger('Data').error('error getting events', error);
      // Nothing is on its way any more.
      if (!blocState.events) update({ ...blocState, events: [] });
    },
  );
};
