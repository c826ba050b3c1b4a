import type { BlocContentProps } from '#app/types/pages.ts';
import { BlocTitle } from '../frame/BlocTitle.tsx';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { getItemsProperties } from '../itemsProperties.ts';
import { ContentPageLink, type ContentPageLinkRecord } from './ContentPageLink.tsx';

/** Cards that lead to the event's practical pages, in columns. */
export function BlocTeaserEventInfos(props: BlocContentProps) {
  const { properties } = props.template;
  const links = (properties?.links ?? []) as ContentPageLinkRecord[];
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
          .filter(({ disabled }) => !disabled)
          .map((link, position) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the links have no ids, and their order is theirs
            <ContentPageLink {...props} key={position} link={link} className="eventinfoslnk velmar-item" />
          ))}
      </div>
    </DynamicBloc>
  );
}
