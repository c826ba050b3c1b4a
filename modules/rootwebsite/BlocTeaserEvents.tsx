/*
 * Turns the bloc's state into a list of event links, a loader, an error with a retry, or nothing.
 * It requests no events itself: the state brings the events and the retry function, and a click on
 * an item caches that event's tiny URL.
 */
import { useEffect } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { rememberTinyUrl } from '#app/core/event/eventTinyUrls.ts';
import { TeaserItems } from '#app/pages/items/TeaserItems.tsx';
import { onOnline } from '#app/platform/network.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { TeaserEventsProperties, TeaserEventsState, WebsiteEvent } from './blocTeaserEventsData.ts';

/** Caches the selected event, so that opening it needs no request to resolve its tiny URL. */
const remember = (item: OpenRecord) => {
  const { event } = item as WebsiteEvent;
  // The key doubles as the tiny URL because the item links below are built from `eventKey`. An
  // event without a key is not cached.
  if (event.eventKey) rememberTinyUrl({ ...event, tinyUrl: event.eventKey });
};

/** Lists the website's events. */
export function BlocTeaserEvents(props: BlocContentProps<TeaserEventsProperties, TeaserEventsState>) {
  const { template, blocState, urlservice } = props;
  const retry = blocState?.retry;
  // Whatever `onOnline` returns becomes the effect's cleanup, so a changed `retry` first cleans up
  // after the previous one.
  useEffect(() => retry && onOnline(retry), [retry]);
  if (!blocState) return null;
  // Without events, a `retry` means that the request failed, and no `retry` that it is still
  // running. An empty array is truthy and goes on to `TeaserItems`.
  if (!blocState.events) return retry ? <ErrorState onRetry={retry} /> : <Loader />;
  const { disableNavigation, ...display } = template.properties ?? {};
  return (
    <TeaserItems
      {...props}
      className="teaserevents"
      itemClassName="event-item"
      defaultItemsAlign="left"
      defaultItemsLayout="col2"
      items={blocState.events}
      itemtemplate={blocState.itemtemplate ?? display.template}
      templateProperties={display.templateProperties}
      allowEmpty={display.allowEmpty}
      emptyMessage={display.emptyMessage}
      minCarouselItems={display.minCarouselItems}
      linkto={
        disableNavigation
          ? null
          : (item) => urlservice.pageUrl(String((item as WebsiteEvent).event.eventKey), true)
      }
      onItemClick={remember}
    />
  );
}
