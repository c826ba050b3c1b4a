import { memo, useContext, useEffect, useMemo } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { PopoverContext } from '#app/components/overlays/PopoverContext.ts';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppSelector, useAppStore } from '#app/helpers/storeHooks.ts';
import type { PageActions, PageRecord } from '#app/types/pages.ts';
import type { EventDetail, OpenRecord } from '#app/types/records.ts';
import { pageActions } from '../pageService.ts';
import { useBoundActions } from '../useBoundActions.ts';
import type { MicrodataTemplate } from './microdata.ts';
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

/** Fallback for pages without a title. */
const appTitle = document.title;

/** Debounce in milliseconds before the title is stored for the header, so that rendering can settle. */
const titleDelay = 50;

/** Renders nothing: it updates the document head and stores the page title. */
export const PageMetadata = memo((props: PageMetadataProps) => {
  logger.verbose('render page metadata');
  const { page, event, webmasterConfiguration, pageActions } = props;
  const texts = useI18nResource();
  const { title, elements } = useMemo(
    () => getPageHead({ page, event, texts, webmasterConfiguration }),
    [page, event, texts, webmasterConfiguration],
  );
  // A page that is transitioning out must not update the title or the head.
  const isCurrent = useAppSelector(
    ({ pages }) => pageRecordOf(pages, pages.currentPageId)?.pagelock === page.pagelock,
  );
  // Re-initialising a page record drops its stored title.
  const hasTitle = useAppSelector(({ pages: { currentPage } }) =>
    Boolean(currentPage && 'title' in currentPage),
  );
  const { setCurrentPageTitle } = pageActions;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the title is stored again when it was dropped
  useEffect(() => {
    if (!isCurrent) return undefined;
    const timer = setTimeout(() => setCurrentPageTitle(page.id, title), titleDelay);
    return () => clearTimeout(timer);
  }, [isCurrent, title, hasTitle, page.id, setCurrentPageTitle]);
  useHead(isCurrent, title, elements);
  return null;
});

/** Clears the previous page's title, for screens that have no template to provide one. */
export function useNoTitle(): void {
  const store = useAppStore();
  const { setCurrentPageTitle } = useBoundActions(pageActions);
  const isInModal = useContext(PopoverContext) !== null;
  useEffect(() => {
    // The page behind a modal keeps its title.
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

/** Renders the page's structured data (JSON-LD) for search engines. */
export const PageMicrodata = memo(({ page, event, webmasterConfiguration }: PageMicrodataProps) => {
  logger.verbose('render page metadata');
  const texts = useI18nResource();
  const template = (page.template?.config.metadata?.microdata ?? webmasterConfiguration?.microdata) as
    | MicrodataTemplate
    | undefined;
  const { entity } = page.context;
  const { value: json } = useAsync(
    async () => {
      const { getMicrodata } = await import('./microdata.ts');
      return event && template && getMicrodata(texts, event, template, entity);
    },
    [texts, event, template, entity],
    { enabled: Boolean(event && template), keepPrevious: true },
  );
  if (!json) return null;
  // Escape "<" so that an organiser's text cannot close the script tag.
  const __html = json.replace(/</g, '\\u003c');
  // biome-ignore lint/security/noDangerouslySetInnerHtml: JSON-LD is data and is never executed
  return <script type="application/ld+json" dangerouslySetInnerHTML={{ __html }} />;
});
