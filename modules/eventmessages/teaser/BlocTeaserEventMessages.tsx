/*
 * Shows recent event messages from one of two sources: those held in the event's data, or the
 * answer to a query. Both are put in order of message date, newest first, the query by the order
 * it sends and the stored list by sorting here. SortAndFilterItems then applies the bloc's own
 * settings to whichever list is in use, and TeaserItems draws the result.
 */
import { useMemo } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sortEntities } from '#app/lists/filters/sortEntities.ts';
import { SortAndFilterItems, type SortAndFilterProperties } from '#app/pages/items/SortAndFilterItems.ts';
import { TeaserItems } from '#app/pages/items/TeaserItems.tsx';
import type { TeaserItemsProps } from '#app/pages/items/teaserTypes.ts';
import type { ItemTemplateState } from '#app/pages/itemTemplateData.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { EventMessage } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';
import { getHomeEventMessages, mayBeShown, queryMessages } from '../publishedMessages.ts';

type TeaserProperties = SortAndFilterProperties &
  Pick<TeaserItemsProps, 'templateProperties' | 'minCarouselItems' | 'emptyMessage' | 'allowEmpty'>;

export { itemTemplateData as blocTeaserEventMessagesData } from '#app/pages/itemTemplateData.ts';

/**
 * Limits both sources before the bloc's own filters run, so those filters choose from 50 messages
 * at most.
 */
const newestCount = 50;

async function fetchNewest(event: EventState): Promise<EventMessage[]> {
  const order = [{ by: 'MessageDate', desc: true }];
  // mayBeShown filters after the query has applied its limit, so fewer can remain: if 3 of 50 may
  // not be shown, the list has 47.
  return (await queryMessages(event, newestCount, { expression: {}, order })).filter(mayBeShown);
}

/**
 * Sorting has to come before the cut. The other way round, the first 50 in storage order would be
 * kept, whatever their dates.
 */
const storedNewest = ({ data }: EventState): EventMessage[] =>
  sortEntities(getHomeEventMessages(data), { propName: 'messageDate', order: 'desc' }).slice(0, newestCount);

const onError = (error: unknown) =>
  getLogger('UI').warn('showing the stored messages instead of the newest', error);

/** The newest messages, requested once per showing. The stored ones show until the server responds, or if it fails. */
export function BlocTeaserEventMessages(props: BlocContentProps<TeaserProperties, ItemTemplateState>) {
  const { event, user, i18n, blocState } = props;
  const { properties } = props.template;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of the event's data is no reason to ask again
  const { status, value: newest } = useAsync(() => fetchNewest(event), [], { onError });
  // An empty answer is not nullish, so it replaces the stored messages and the teaser becomes
  // empty.
  const items = useMemo(
    () => SortAndFilterItems(user, i18n, newest ?? storedNewest(event), properties ?? {}),
    [user, i18n, newest, event, properties],
  );
  // This return comes after the hooks, so that their number stays the same when blocState appears.
  if (!blocState) return <div className="empty" />;
  // Stored messages take precedence over the loader. Once loading is over, an empty list goes on
  // to TeaserItems, which receives the settings for that case.
  if (status === 'loading' && items.length === 0) return <Loader />;
  return (
    <TeaserItems
      {...props}
      items={items}
      itemtemplate={blocState.itemtemplate}
      itemClassName="eventmessage-item"
      entitySchema={findFieldTemplate(event.data, 'eventmessage')}
      templateEditable={false}
      templateProperties={properties?.templateProperties}
      minCarouselItems={properties?.minCarouselItems}
      emptyMessage={properties?.emptyMessage}
      allowEmpty={properties?.allowEmpty}
    />
  );
}
