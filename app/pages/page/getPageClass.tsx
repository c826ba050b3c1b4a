import {
  type ComponentType,
  createElement,
  Fragment,
  type ReactNode,
  useEffect,
  useLayoutEffect,
  useState,
} from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import type { RouteProps } from '#app/components/router.tsx';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { useAppStore } from '#app/helpers/storeHooks.ts';
import type { FeatureExports, PageInitOptions, PageInputs, PageRecord } from '#app/types/pages.ts';
import { prefetchModules } from '../loading/prefetchModules.ts';
import { pageActions } from '../pageService.ts';
import { useBoundActions } from '../useBoundActions.ts';
import { useSlices } from '../useSlices.ts';
import { DynamicPage } from './DynamicPage.tsx';
import { Page } from './Page.tsx';

export type PageRouteProps = RouteProps &
  Partial<PageInputs> & {
    /** Loads feature modules by name. */
    modulesActions?: { getModule(name: string): Promise<FeatureExports | undefined> };
  };

/** A value, or a function that derives it from the route. */
type FromRoute<T> = T | ((props: PageRouteProps) => T);

export interface PageClassOptions {
  entitykind?: FromRoute<string>;
  entityid?: FromRoute<string>;
  contenttype?: FromRoute<string>;
  application?: FromRoute<string>;
  /** Shows "not found" when the entity is missing. */
  requireEntity?: FromRoute<boolean>;
  /** Restricts the page to users who are registered or have a role in the event. */
  allowedOnly?: FromRoute<boolean>;
  /** Keeps the initial location, so that the page doesn't re-render when it changes. */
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
  /** Rendered instead of the stored page. */
  currentpage?: PageRecord | undefined;
  /** Rendered around the page's content. */
  wrapper?: ComponentType<{ children: ReactNode }>;
}

/**
 * How long a page waits for all its blocs, in milliseconds. After that it renders those that are ready, so
 * that one slow request doesn't block the others.
 */
const blocsTimeout = 300;

/**
 * `DynamicPage` prepares the blocs that a sign-in reveals, but misses one before it mounts: while the page loads, or
 * while it asks the visitor to sign in.
 */
function CatchUpWithUser({ hasChanged }: { hasChanged: boolean }) {
  const { refreshCurrentPageBlocs } = useBoundActions(pageActions);
  const [isBehind] = useState(hasChanged);
  useEffect(() => {
    if (isBehind) refreshCurrentPageBlocs();
  }, [isBehind, refreshCurrentPageBlocs]);
  return null;
}

/** Initialises the page record on mount, then renders the page. */
export function TemplatePage({ className, open, wrapper: Wrapper = Fragment, ...props }: TemplatePageProps) {
  const slices = useSlices();
  const { initCurrentPage } = useBoundActions(pageActions);
  const [{ template, allowedOnly, options }] = useState(() => open(props));
  const pageId = `${options.application}.${options.contenttype}.${template}`;
  const store = useAppStore();
  const [isReady, setReady] = useState(false);
  const user = slices.user.currentUser?.detail;
  const [initialUser] = useState(user);
  // A layout effect, so that local data shows in the first frame.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page is initialised once per mount
  useLayoutEffect(() => {
    const { location, match } = props;
    const show = () => setReady(true);
    initCurrentPage({ location, match }, match.params.eventtinyurl, template, options).then(show);
    const showPartialPage = () => pageRecordOf(store.getState().pages, pageId)?.template && show();
    const timer = setTimeout(showPartialPage, blocsTimeout);
    return () => clearTimeout(timer);
  }, []);
  useEffect(() => {
    if (isReady) store.dispatch(prefetchModules());
  }, [isReady, store]);
  return (
    <Page {...slices} className={className} allowedOnly={allowedOnly}>
      <Wrapper>
        {isReady ? (
          <>
            <DynamicPage {...props} {...slices} template={pageId} />
            <CatchUpWithUser hasChanged={user !== initialUser} />
          </>
        ) : (
          <div className="message">
            <Loader />
          </div>
        )}
      </Wrapper>
    </Page>
  );
}

/** Creates the route component for a page template. Its options are read once per mount. */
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
