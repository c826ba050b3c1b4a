import { Loader } from '#app/components/controls/Loader.tsx';
import { rememberTinyUrl } from '#app/core/event/eventTinyUrls.ts';
import { TeaserItems } from '#app/pages/items/TeaserItems.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import type { ListedEvent, TeaserEventsState } from './blocTeaserEventsData.ts';

interface DisplayProperties {
  template?: ItemTemplateConfig;
  templateProperties?: OpenRecord;
  allowEmpty?: boolean;
  emptyMessage?: LanguageBag;
  minCarouselItems?: number;
  disableNavigation?: boolean;
}

/** Whoever picks an event opens it without asking the server which one it is. */
const remember = (item: OpenRecord) => {
  const event = item as ListedEvent;
  if (event.eventKey) rememberTinyUrl({ ...event, tinyUrl: event.eventKey });
};

/** The events to choose from. */
export function BlocTeaserEvents(props: BlocContentProps) {
  const { template, urlservice } = props;
  const blocState = props.blocState as TeaserEventsState | undefined;
  if (!blocState) return null;
  if (!blocState.events) return <Loader />;
  const properties = (template.properties ?? {}) as DisplayProperties;
  const { disableNavigation, ...display } = properties;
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
      linkto={disableNavigation ? undefined : ({ eventKey }) => urlservice.pageUrl(String(eventKey), true)}
      onItemClick={remember}
    />
  );
}
