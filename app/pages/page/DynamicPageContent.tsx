/*
 * Lays out a whole page: metadata, an optional header, the blocs and an optional footer. The data
 * context is computed first and decides which blocs are shown. These are cut to the number that
 * progressive rendering allows so far, and the contents of the remaining blocs supply the header,
 * footer and page classes. The blocs and their contents receive that same data context. While
 * useLateBloc reports the first bloc as late, a loader takes the place of the page.
 */
import { memo, useEffect, useMemo, useState } from 'react';
import { ContentInjection, type ContentInjectionSpec } from '#app/components/content/ContentInjection.tsx';
import { Loader } from '#app/components/controls/Loader.tsx';
import { SimpleFadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { uniqueKeys } from '#app/helpers/records/uniqueKeys.ts';
import { blocsCatalog } from '../blocRegistry.ts';
import { filterBlocContent } from '../blocVisibility.ts';
import { getDataContext } from '../dataContext.ts';
import { PageMetadata, PageMicrodata } from '../head/PageMetadata.tsx';
import { getShownBlocs, type ShownBloc } from '../pageBlocs.ts';
import { DynamicPageBloc } from './DynamicPageBloc.tsx';
import { DynamicPageBlocContent } from './DynamicPageBlocContent.tsx';
import type { DynamicPageContentProps } from './pageTypes.ts';
import { getRerenderReason } from './rerenderReason.ts';
import { useLateBloc } from './useLateBloc.ts';

const logger = getLogger('UI');

/**
 * With seven blocs, three render at once, five after 100 ms and seven after 200 ms.
 */
const firstBlocs = 3;
const blocsPerStep = 2;
const stepDelay = 100;

/** Sticky footer: on a short page the last bloc's background grows down to the footer. */
const stickToBottom = { marginTop: 'auto' };
const growToFooter = { flexGrow: 1 };

/**
 * For two ordinary blocs followed by two footer blocs, the second ordinary one grows, the first
 * footer bloc gets the automatic margin and the other two get no style.
 */
function getRootStyles(before?: ShownBloc, bloc?: ShownBloc, after?: ShownBloc) {
  if (bloc?.isFooter) return before?.isFooter ? undefined : stickToBottom;
  return after?.isFooter ? growToFooter : undefined;
}

/** Progressive rendering: returns how many blocs to render, increasing in steps to keep the UI responsive. */
function useProgressiveCount(count: number): number {
  // With INITIAL_STATE present, the count is infinite from the start, so everything renders at
  // once and no timer runs.
  const [rendered, setRendered] = useState(window.INITIAL_STATE ? Number.POSITIVE_INFINITY : firstBlocs);
  const isComplete = rendered >= count;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each step starts the next one
  useEffect(() => {
    // If a sync later raises the count above what is rendered, isComplete turns false and the
    // steps resume from the number already reached.
    if (isComplete) return undefined;
    const step = setTimeout(() => setRendered((before) => before + blocsPerStep), stepDelay);
    // Cancels the pending step on unmount, or when the count becomes complete before it fires.
    return () => clearTimeout(step);
  }, [rendered, isComplete]);
  return rendered;
}

const openingMs = 2000;

/** Tells the style sheet that the page has just opened. */
function markOpening(page: HTMLElement | null): void {
  // React calls a ref with null when the element goes away. As this function is defined outside
  // the component, React doesn't call it again at every render, which would restart the opening
  // period.
  if (!page) return;
  // An empty string is enough for the data-opening attribute to exist. The timer deletes it after
  // two seconds.
  page.dataset.opening = '';
  setTimeout(() => delete page.dataset.opening, openingMs);
}

function PageContent(props: DynamicPageContentProps) {
  const { page, event, user, i18n, rootwebsite, location, match, visualConfiguration, customcontext } = props;
  const { context } = page;
  // Takes the context from the page, not the whole record, which changes whenever a bloc gets
  // data. The result thus keeps its identity through such updates.
  const datacontext = useMemo(
    () =>
      getDataContext({
        page: { context },
        event,
        user,
        i18n,
        rootwebsite,
        location,
        match,
        visualConfiguration,
        customcontext,
      }),
    [context, event, user, i18n, rootwebsite, location, match, visualConfiguration, customcontext],
  );
  const shown = getShownBlocs(page.template, props.pagefooter, event, datacontext);
  // The filter comes after the cut, so a bloc without content still uses up a place. If one of the
  // first three has none, the first render shows two.
  const blocs = shown.slice(0, useProgressiveCount(shown.length)).filter(({ bloc }) => bloc.content);
  // This is the last hook, and it must stay above the return below. The element that markOpening
  // marks doesn't exist while the loader shows.
  const isLate = useLateBloc(blocs[0]?.bloc, user);
  if (isLate) {
    return (
      <div className="pageloader">
        <Loader />
      </div>
    );
  }
  // Based on the placeholder's id, made unique because a page can hold copies of one bloc.
  const keys = uniqueKeys(blocs.map(({ placeholder }) => placeholder.id));
  // Every content keeps its bloc's key, so the header and footer keys built from it stay distinct
  // for copied blocs. The entry is undefined while a type is not registered.
  const contents = blocs.flatMap(({ bloc }, position) =>
    bloc.content
      .filter((content) => filterBlocContent(datacontext, content))
      .map((content) => ({ key: keys[position], bloc, content, entry: blocsCatalog[content.type] })),
  );
  /** Renders the page header or footer components that some bloc types provide. */
  const renderSlot = (kind: 'headerComponent' | 'footerComponent') =>
    contents
      .filter(({ entry }) => entry?.[kind])
      .map(({ key, bloc, content }) => (
        <DynamicPageBlocContent
          {...props}
          key={`${key}#${content.id}`}
          kind={kind}
          theme={null}
          bloctemplate={bloc}
          contenttemplate={content}
          blocState={page.data[content.id]}
          datacontext={datacontext}
        />
      ));
  // Built from the blocs rendered so far: a header that comes from the sixth bloc appears only
  // with the second step.
  const header = renderSlot('headerComponent');
  const footer = renderSlot('footerComponent');
  const config = page.template?.config;
  const metadataProps = { page, event: event.detail, webmasterConfiguration: props.webmasterConfiguration };
  // The Set below adds a page class once even when several contents share it.
  return (
    <div
      ref={markOpening}
      className={classNames(
        `dynamicpage dynamicpage-${page.tinyurl}`,
        props.className,
        config?.narrowcontent && 'narrowcontent',
        config?.fullsize && 'fullsize',
        ...new Set(contents.map(({ entry }) => entry?.customPageCSSClass)),
        header.length > 0 && 'withpageheader',
        footer.length > 0 && 'withpagefooter',
      )}
      style={config?.pagestyle}
    >
      <PageMetadata {...metadataProps} pageActions={props.pageActions} />
      <PageMicrodata {...metadataProps} />
      {header.length > 0 && <div className="dynamicpage-header">{header}</div>}
      <TransitionGroup className="dynamicpage-blocscontainer" style={config?.bloccontainerstyle}>
        {blocs.map(({ bloc }, position) => (
          <SimpleFadeTransition key={keys[position]} exit={false}>
            <DynamicPageBloc
              {...props}
              bloctemplate={bloc}
              datacontext={datacontext}
              rootStyles={getRootStyles(blocs[position - 1], blocs[position], blocs[position + 1])}
            />
          </SimpleFadeTransition>
        ))}
      </TransitionGroup>
      {footer.length > 0 && <div className="dynamicpage-footer">{footer}</div>}
      <ContentInjection inject={config?.metadata?.inject as ContentInjectionSpec | undefined} />
    </div>
  );
}

/** Renders a page's blocs, with the page header and footer that they provide. */
export const DynamicPageContent = memo(PageContent, (before, after) => {
  const reason = getRerenderReason(before, after);
  if (reason) logger.debug(`update dynamic page ${after.page.id} because ${reason}`);
  else logger.verbose('dynamic page : no re-render');
  // memo skips the render on true, so a change for which getRerenderReason gives no reason doesn't
  // reach the blocs.
  return !reason;
});
