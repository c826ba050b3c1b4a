import type { BlocContentProps } from '#app/types/pages.ts';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { ContentPageLink, type ContentPageLinkRecord } from './ContentPageLink.tsx';

/** The same cards below each other, and nothing else. */
export function BlocEventInfos(props: BlocContentProps) {
  const links = (props.template.properties?.links ?? []) as ContentPageLinkRecord[];
  return (
    <DynamicBloc {...props}>
      <div className="bloc-content">
        {links.map((link, position) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the links have no ids, and their order is theirs
          <ContentPageLink {...props} key={position} link={link} />
        ))}
      </div>
    </DynamicBloc>
  );
}
