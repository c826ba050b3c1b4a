import { memo, useEffect, useMemo, useState } from 'react';
import { ContentInjection, type ContentInjectionSpec } from '#app/components/content/ContentInjection.tsx';
import { SimpleFadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { PageActions, PageInputs, PageRecord } from '#app/types/pages.ts';
import { blocsCatalog } from '../blocRegistry.ts';
import { filterBlocContent } from '../blocVisibility.ts';
import { getDataContext } from '../dataContext.ts';
import { PageMetadata, PageMicrodata } from '../head/PageMetadata.tsx';
import { getShownBlocs, type ShownBloc } from '../pageBlocs.ts';
import { DynamicPageBloc } from './DynamicPageBloc.tsx';
import { DynamicPageBlocContent } from './DynamicPageBlocContent.tsx';
import { getRedrawReason } from './pageRedraw.ts';

export interface DynamicPageContentProps extends PageInputs {
  page: PageRecord;
  pageActions: PageActions;
  className?: string | undefined;
}

const logger = getLogger('UI');

const firstBlocs = 3;
const blocsPerStep = 2;
const stepDelay = 100;

/** On a page that doesn't fill the screen the footer stands at the bottom, and the ground before it reaches down. */
const atTheBottom = { marginTop: 'auto' };
const downToTheFooter = { flexGrow: 1 };

function getRootStyles(before?: ShownBloc, bloc?: ShownBloc, after?: ShownBloc) {
  if (bloc?.isFooter) return before?.isFooter ? undefined : atTheBottom;
  return after?.isFooter ? downToTheFooter : undefined;
}

/** A page that is drawn bit by bit: its first blocs at once, the others in steps that leave the screen free. */
function usePresentedBlocs(count: number): number {
  const [presented, setPresented] = useState(window.INITIAL_STATE ? Number.POSITIVE_INFINITY : firstBlocs);
  const isComplete = presented >= count;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each step starts the next one
  useEffect(() => {
    if (isComplete) return undefined;
    const step = setTimeout(() => setPresented((before) => before + blocsPerStep), stepDelay);
    return () => clearTimeout(step);
  }, [presented, isComplete]);
  return presented;
}

function PageContent(props: DynamicPageContentProps) {
  const { page, event, user, i18n, rootwebsite, location, match, visualConfiguration, customcontext } = props;
  const { context } = page;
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
  const blocs = shown.slice(0, usePresentedBlocs(shown.length)).filter(({ bloc }) => bloc.content);
  const contents = blocs.flatMap(({ placeholder, bloc }) =>
    bloc.content
      .filter((content) => filterBlocContent(datacontext, content))
      .map((content) => ({ placeholder, bloc, content, entry: blocsCatalog[content.type] })),
  );
  /** What some types of bloc add above or below the blocs of their page. */
  const drawAround = (kind: 'headerComponent' | 'footerComponent') =>
    contents
      .filter(({ entry }) => entry?.[kind])
      .map(({ placeholder, bloc, content }) => (
        <DynamicPageBlocContent
          {...props}
          key={`${placeholder.id}#${content.id}`}
          kind={kind}
          theme={null}
          bloctemplate={bloc}
          contenttemplate={content}
          blocState={page.data[content.id]}
          datacontext={datacontext}
        />
      ));
  const header = drawAround('headerComponent');
  const footer = drawAround('footerComponent');
  const config = page.template?.config;
  const described = { page, event: event.detail, webmasterConfiguration: props.webmasterConfiguration };
  return (
    <div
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
      <PageMetadata {...described} pageActions={props.pageActions} />
      <PageMicrodata {...described} />
      {header.length > 0 && <div className="dynamicpage-header">{header}</div>}
      <TransitionGroup className="dynamicpage-blocscontainer" style={config?.bloccontainerstyle}>
        {blocs.map(({ placeholder, bloc }, position) => (
          <SimpleFadeTransition key={placeholder.id} exit={false}>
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

/** The blocs of a page, with what they add around them. */
export const DynamicPageContent = memo(PageContent, (before, after) => {
  const reason = getRedrawReason(before, after);
  if (reason) logger.debug(`update dynamic page ${after.page.id} because ${reason}`);
  else logger.verbose('dynamic page : no re-render');
  return !reason;
});
