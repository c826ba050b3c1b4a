import type { BlocContentProps } from '#app/types/pages.ts';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { ContentPageLink, type EventInfosProperties } from './ContentPageLink.tsx';

/** The cards of `BlocTeaserEventInfos` in a single column, without a title. */
export function BlocEventInfos(props: BlocContentProps<EventInfosProperties>) {
  const links = props.template.properties?.links ?? [];
  return (
    <DynamicBloc {...props}>
      <div className="bloc-content">
        {links.filter(Boolean).map((link, position) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: links have no ids and are never reordered
          <ContentPageLink {...props} key={position} link={link} />
        ))}
      </div>
    </DynamicBloc>
  );
}
