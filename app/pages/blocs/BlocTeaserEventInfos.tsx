/*
 * Lays out the event's information links as cards under a bloc title. Empty and disabled entries
 * are dropped first, and the layout and alignment end up as CSS classes on the container.
 */
import type { BlocContentProps } from '#app/types/pages.ts';
import { BlocTitle } from '../frame/BlocTitle.tsx';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { getItemsProperties } from '../itemsProperties.ts';
import { ContentPageLink, type EventInfosProperties } from './ContentPageLink.tsx';

/** A grid of cards that link to the event's practical information pages. */
export function BlocTeaserEventInfos(props: BlocContentProps<EventInfosProperties>) {
  const { properties } = props.template;
  // Filtering these for display doesn't disturb editing, since each card receives the full
  // template and finds its own record there by identity.
  const links = properties?.links ?? [];
  // The results serve as class suffixes: `col2` and `center` give `layout-col2 align-center`.
  const { itemsAlign, itemsLayout } = getItemsProperties(
    props.visualstate,
    properties,
    undefined,
    'center',
    'col2',
  );
  return (
    <DynamicBloc {...props}>
      <BlocTitle {...props} className="bloc-header" />
      <div
        className={`contentpagelink-items velmar-items bloc-content layout-${itemsLayout} align-${itemsAlign}`}
      >
        {links
          .filter((link) => link && !link.disabled)
          .map((link, position) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: links have no ids and are never reordered
            <ContentPageLink {...props} key={position} link={link} className="eventinfoslnk velmar-item" />
          ))}
      </div>
    </DynamicBloc>
  );
}
