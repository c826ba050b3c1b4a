import { type ComponentType, createElement, useLayoutEffect, useState } from 'react';
import { useStore } from 'react-redux';
import { Loader } from '#app/components/controls/Loader.tsx';
import type { RouteProps } from '#app/components/router.tsx';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import type { FeatureExports, PageInitOptions, PageInputs } from '#app/types/pages.ts';
import type { AppState } from '#app/types/state.ts';
import { pageActions } from '../pageService.ts';
import { useBoundActions } from '../useBoundActions.ts';
import { useSlices } from '../useSlices.ts';
import { DynamicPage } from './DynamicPage.tsx';
import { Page } from './Page.tsx';

export type PageRouteProps = RouteProps &
  Partial<PageInputs> & {
    /** Fetches feature modules by their names. */
    modulesActions?: { getModule(name: string): Promise<FeatureExports | undefined> };
  };

/** A value, or the function that reads it off the route. */
type FromRoute<T> = T | ((props: PageRouteProps) => T);

export interface PageClassOptions {
  entitykind?: FromRoute<string>;
  entityid?: FromRoute<string>;
  contenttype?: FromRoute<string>;
  application?: FromRoute<string>;
  /** Without its entity the page doesn't exist. */
  requireEntity?: FromRoute<boolean>;
  /** For the event's own people: registered ones, or with a part in it. */
  allowedOnly?: FromRoute<boolean>;
  /** The page doesn't draw again for another location. */
  locationAware?: boolean;
}

interface OpenedPage {
  template: string;
  allowedOnly: boolean | undefined;
  options: PageInitOptions & { contenttype: string; application: string };
}

interface TemplatePageProps extends PageRouteProps {
  className: string;
  open(props: PageRouteProps): OpenedPage;
}

/**
 * How long a page waits for all of its blocs, in milliseconds. Then it shows those that are there: one that asks a
 * server must not hold up the others.
 */
const patience = 300;

/** Makes the record of one page when it appears, and draws it. */
export function TemplatePage({ className, open, ...props }: TemplatePageProps) {
  const slices = useSlices();
  const { initCurrentPage } = useBoundActions(pageActions);
  const [{ template, allowedOnly, options }] = useState(() => open(props));
  const pageId = `${options.application}.${options.contenttype}.${template}`;
  const store = useStore<AppState>();
  const [isReady, setReady] = useState(false);
  // Before the browser paints: what is on the device shows in the page's first frame.
  // biome-ignore lint/correctness/useExhaustiveDependencies: one record for as long as the page is shown
  useLayoutEffect(() => {
    const { location, match } = props;
    const show = () => setReady(true);
    initCurrentPage({ location, match }, match.params.eventtinyurl, template, options).then(show);
    const showThose = () => pageRecordOf(store.getState().pages, pageId)?.template && show();
    const timer = setTimeout(showThose, patience);
    return () => clearTimeout(timer);
  }, []);
  return (
    <Page {...slices} className={className} allowedOnly={allowedOnly}>
      {isReady ? (
        <DynamicPage {...props} {...slices} template={pageId} />
      ) : (
        <div className="message">
          <Loader />
        </div>
      )}
    </Page>
  );
}

/** The component of the page that a template describes; it serves one record for as long as it is shown. */
export function getPageClass(
  template: FromRoute<string>,
  className: string,
  options: PageClassOptions = {},
): ComponentType<PageRouteProps> {
  const open = (props: PageRouteProps): OpenedPage => {
    const read = <T,>(value: FromRoute<T>): T =>
      typeof value === 'function' ? (value as (props: PageRouteProps) => T)(props) : value;
    return {
      template: read(template),
      allowedOnly: read(options.allowedOnly),
      options: {
        entityKind: read(options.entitykind),
        entityid: read(options.entityid),
        contenttype: read(options.contenttype) ?? 'page',
        application: read(options.application) ?? 'companion',
        requireEntity: read(options.requireEntity),
      },
    };
  };
  return (props) => {
    const [opened] = useState({ location: props.location, match: props.match });
    return createElement(TemplatePage, { ...props, ...(options.locationAware && opened), className, open });
  };
}
