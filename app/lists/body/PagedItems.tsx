import { Fragment, type ReactNode, useLayoutEffect, useRef } from 'react';
import type { ListViewProps } from '../listTypes.ts';

interface PagedItemsProps {
  list: ListViewProps;
  /** Used unless the feature brings its own. */
  pager: ReactNode;
  /** The page. It is mounted anew for each page and group, while the pagers keep the keyboard focus. */
  children: ReactNode;
}

/** Places the pager above or below the items, and brings the top of a new page into view. */
export function PagedItems({ list, pager: defaultPager, children }: PagedItemsProps) {
  const { currentGroup, currentPage, totalCount } = list.blocState;
  const position = list.template.properties?.pagerPosition;
  const pager = list.onGetPager ? list.onGetPager() : defaultPager;
  const pageKey = `${currentGroup}#${currentPage}`;

  const wrapper = useRef<HTMLDivElement>(null);
  const shownKey = useRef(pageKey);
  useLayoutEffect(() => {
    if (shownKey.current === pageKey) return;
    shownKey.current = pageKey;
    if (wrapper.current) scrollBackTo(wrapper.current);
  }, [pageKey]);

  return (
    <>
      {position !== 'bottom' && (totalCount || list.onGetPager ? pager : <div className="pagerplace" />)}
      <div ref={wrapper} className="bloc-content-wrapper">
        <Fragment key={pageKey}>{children}</Fragment>
      </div>
      {(position === 'bottom' || position === 'both') && pager}
    </>
  );
}

/** Scrolls the page up, never down, so that the bloc around the element starts below the sticky page header. */
function scrollBackTo(element: HTMLElement): void {
  const page = element.closest('.app-page');
  const bloc = element.closest('.dynamicbloc-wrapper');
  if (!page || !bloc) return;
  const visibleTop =
    page.getBoundingClientRect().top +
    (page.querySelector<HTMLElement>('.dynamicpage-header')?.offsetHeight ?? 0);
  if (element.getBoundingClientRect().top < visibleTop) {
    page.scrollTop += bloc.getBoundingClientRect().top - visibleTop;
  }
}
