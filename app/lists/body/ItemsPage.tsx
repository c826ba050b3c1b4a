/*
 * Shows one page of items in a swipeable area, or a loader, an error or an empty message in its
 * place. A swipe first freezes the page, then marks it as leaving on release, and after a delay
 * asks the list for the neighbouring page through `requestChange`.
 */
import { type ReactElement, type ReactNode, useState } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { Loader } from '#app/components/controls/Loader.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { ContentStyle } from '#app/components/theme/ContentStyle.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { getItemNode } from '#app/pages/items/itemNode.ts';
import type { ListViewProps } from '../listTypes.ts';
import { Swipeable } from '../swipe/Swipeable.tsx';
import { usePageTimeout } from '../usePageTimeout.ts';

const logger = getLogger('UI');

/** How long a swiped page slides out before the next one replaces it. */
const pageChangeDelay = 200;

function SwipeablePage({ list, children }: { list: ListViewProps; children: ReactElement }) {
  // Pages count from 0. With 3 pages, swiping left ends at index 2; with a `pageCount` of 0, both
  // directions are off at index 0.
  const { currentPage, pageCount } = list.blocState;
  // The content is frozen during a swipe: removing the element under the finger would end its touch events.
  const [swipe, setSwipe] = useState<{ content: ReactElement; isLeaving?: boolean }>();
  // Clears the frozen content before the request, so the live page is back even if `requestChange`
  // throws. `Math.sign` limits a change to one page: a step of 3 leads from page 4 to page 5.
  const changePage = usePageTimeout((step: number) => {
    logger.debug(`index changed to ${step}`);
    setSwipe(undefined);
    try {
      list.requestChange({ currentPage: currentPage + Math.sign(step) });
    } catch (error) {
      logger.context({ VMEvent: list.event.eventid ?? undefined }).error('error changing page', error);
    }
  }, pageChangeDelay);

  const content = swipe?.content ?? children;
  function handleRelease(step: number | null) {
    // A step of 0 or null ends the swipe where it began, and the live children return. Otherwise
    // the frozen content stays until `changePage` clears it.
    setSwipe(step ? { content, isLeaving: true } : undefined);
    if (step) changePage(step);
  }
  // The capture phase comes before the items' own click handlers, so during a swipe `claimClick`
  // gets a click first.
  return (
    <div
      className={classNames('itemspage', swipe?.isLeaving && 'disabled')}
      onClickCapture={swipe && claimClick}
    >
      <Swipeable
        disableRight={currentPage === 0}
        disableLeft={currentPage >= pageCount - 1}
        onSwitching={() => setSwipe((current) => current ?? { content })}
        onChangeIndex={handleRelease}
        onSwiped={(direction) => logger.debug(`swiped ${direction}`)}
      >
        {content}
      </Swipeable>
    </div>
  );
}

interface ItemsPageProps {
  list: ListViewProps;
  /** The class of the element around the items. */
  className: string;
  isEmpty: boolean;
  /** An empty page shows no message. */
  isSilent?: boolean | undefined;
  /** The items. */
  children: ReactNode;
}

/** One page of a list of either generation, or what takes its place. */
export function ItemsPage({ list, className, isEmpty, isSilent, children }: ItemsPageProps) {
  const { blocState, bloctemplate, template, theme, onGetNoItem } = list;
  if (blocState.loading) {
    return (
      <div className="itemspage">
        <Loader />
      </div>
    );
  }
  if (blocState.hasFailed) {
    // `requestChange` compares values by identity. The copied filters count as a change although
    // their content is the same; passing the same object would do nothing.
    return <ErrorState onRetry={() => list.requestChange({ filters: { ...blocState.filters } })} />;
  }
  // With `onGetNoItem` or `isSilent`, an empty page goes on to the swipeable area below, which
  // holds the custom content or stays blank.
  if (isEmpty && !isSilent && !onGetNoItem)
    return <EmptyState className="content-none" i18n="content.none" />;
  const { customCSS } = getItemNode(blocState.itemtemplate);
  return (
    <SwipeablePage list={list}>
      <div className={isEmpty ? 'items-empty' : className}>
        <ContentStyle css={customCSS} blocid={bloctemplate.id} contentid={template.id} theme={theme} />
        {isEmpty ? !isSilent && onGetNoItem?.() : children}
      </div>
    </SwipeablePage>
  );
}
