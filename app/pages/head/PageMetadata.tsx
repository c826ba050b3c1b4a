import { memo, useContext, useEffect, useMemo } from 'react';
import { useSelector, useStore } from 'react-redux';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { PopoverContext } from '#app/components/overlays/PopoverContext.ts';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { PageActions, PageRecord } from '#app/types/pages.ts';
import type { EventDetail, OpenRecord } from '#app/types/records.ts';
import type { AppState } from '#app/types/state.ts';
import { pageActions } from '../pageService.ts';
import { useBoundActions } from '../useBoundActions.ts';
import { getMicrodata } from './microdata.ts';
import { getPageHead, type HeadElement } from './pageHead.ts';

const logger = getLogger('UI');

interface PageMicrodataProps {
  page: PageRecord;
  event: EventDetail | null | undefined;
  webmasterConfiguration: OpenRecord | null | undefined;
}

interface PageMetadataProps extends PageMicrodataProps {
  pageActions: PageActions;
}

/** The app's own name, for pages without a title. */
const appTitle = document.title;

/** The header reads the title from the store, which changes once a page's drawing has come to rest. */
const titleDelay = 50;

/** Draws nothing in the page: it fills the document's head, and tells the page's title. */
export const PageMetadata = memo((props: PageMetadataProps) => {
  logger.verbose('render page metadata');
  const { page, event, webmasterConfiguration, pageActions } = props;
  const texts = useI18nResource();
  const { title, elements } = useMemo(
    () => getPageHead({ page, event, texts, webmasterConfiguration }),
    [page, event, texts, webmasterConfiguration],
  );
  // A page that leaves the screen has no say any more.
  const isCurrent = useSelector(
    ({ pages }: AppState) => pageRecordOf(pages, pages.currentPageId)?.pagelock === page.pagelock,
  );
  // A record that was made again comes without the title that the page has told.
  const hasTitle = useSelector(({ pages: { currentPage } }: AppState) =>
    Boolean(currentPage && 'title' in currentPage),
  );
  const { setCurrentPageTitle } = pageActions;
  // biome-ignore lint/correctness/useExhaustiveDependencies: told anew when it is gone
  useEffect(() => {
    if (!isCurrent) return undefined;
    const timer = setTimeout(() => setCurrentPageTitle(page.id, title), titleDelay);
    return () => clearTimeout(timer);
  }, [isCurrent, title, hasTitle, page.id, setCurrentPageTitle]);
  useHead(isCurrent, title, elements);
  return null;
});

/** For what no template gives a title: the one of the page before must not stand above it. */
export function useNoTitle(): void {
  const store = useStore<AppState>();
  const { setCurrentPageTitle } = useBoundActions(pageActions);
  const isInModal = useContext(PopoverContext) !== null;
  useEffect(() => {
    // The page behind keeps its own.
    if (isInModal) return;
    const { currentPage } = store.getState().pages;
    if (currentPage) setCurrentPageTitle(currentPage.id, '');
    document.title = appTitle;
  }, [store, setCurrentPageTitle, isInModal]);
}

function useHead(isCurrent: boolean, title: string, elements: readonly HeadElement[]): void {
  useEffect(() => {
    if (isCurrent) document.title = title || appTitle;
  }, [isCurrent, title]);
  useEffect(() => {
    if (!isCurrent) return undefined;
    const nodes = elements.map(({ tag, attributes }) => {
      const node = document.createElement(tag);
      for (const [name, value] of Object.entries(attributes)) node.setAttribute(name, value);
      return node;
    });
    document.head.append(...nodes);
    return () => {
      for (const node of nodes) node.remove();
    };
  }, [isCurrent, elements]);
}

/** What search engines read of the page, as a script that nothing runs. */
export const PageMicrodata = memo(({ page, event, webmasterConfiguration }: PageMicrodataProps) => {
  logger.verbose('render page metadata');
  const texts = useI18nResource();
  const metadata = page.template?.config.metadata;
  const json = useMemo(
    () => event && getMicrodata(texts, event, metadata, webmasterConfiguration, page.context.entity),
    [texts, event, metadata, webmasterConfiguration, page.context.entity],
  );
  if (!json) return null;
  // A text of the organiser's must not end the script.
  const __html = json.replace(/</g, '\\u003c');
  // biome-ignore lint/security/noDangerouslySetInnerHtml: it holds data, which no browser runs
  return <script type="application/ld+json" dangerouslySetInnerHTML={{ __html }} />;
});
