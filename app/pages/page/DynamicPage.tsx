/*
 * Shows the page recorded in the store under a given id, or a message in its place. The component
 * doesn't open the page itself: the record must come from the store or from the currentpage prop.
 * It asks pageActions for fresh data when the signed-in user's detail or the event changes. A
 * series of early returns then deals with a missing record, an unknown page, a template without
 * blocs and a missing entity, before DynamicPageContent receives the rest.
 */
import './DynamicPage.css';
import { type ReactNode, useDeferredValue, useEffect, useRef } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { isOnline } from '#app/platform/network.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { PageInputs, PageRecord } from '#app/types/pages.ts';
import { useNoTitle } from '../head/PageMetadata.tsx';
import { HomeLink } from '../links/HomeLink.tsx';
import { RouterLink } from '../links/RouterLink.tsx';
import { pageActions } from '../pageService.ts';
import { replaceable } from '../replaceable.tsx';
import { useBoundActions } from '../useBoundActions.ts';
import { DynamicPageContent } from './DynamicPageContent.tsx';

export interface DynamicPageProps extends PageInputs {
  /** The page's id: "<application>.<contenttype>.<tinyurl>". */
  template: string;
  /** Rendered instead of the stored page. */
  currentpage?: PageRecord | undefined;
  className?: string | undefined;
  requireEntity?: boolean | undefined;
}

const logger = getLogger('UI');

/** Calls `refresh` when the record changes, except when it becomes undefined. */
function useRefreshOnChange(record: object | undefined, refresh: () => void): void {
  // Starting from the first record means that mounting alone triggers no refresh.
  const previous = useRef(record);
  useEffect(() => {
    if (record && record !== previous.current) refresh();
    // Undefined is remembered too. If a record goes away and the same object comes back, as in A,
    // undefined, A, the last step refreshes again.
    previous.current = record;
  }, [record, refresh]);
}

function BuiltInPage({ template, currentpage, requireEntity, ...inputs }: DynamicPageProps) {
  logger.debug(`render dynamic page ${template}`);
  const stored = useAppSelector((state) => pageRecordOf(state.pages, template));
  const actions = useBoundActions(pageActions);
  // After a sign-in, loads the data of the blocs that have become visible.
  useRefreshOnChange(inputs.user.currentUser?.detail, actions.refreshCurrentPageBlocs);
  // Watches the current event, not the deferred one below, so the refresh doesn't wait for the
  // deferred render.
  useRefreshOnChange(inputs.event, actions.refreshCurrentPageEntity);
  // A sync re-renders every bloc. Deferred, that render is interruptible and doesn't block a tap.
  const event = useDeferredValue(inputs.event);

  // The hooks all stand above this point, because React needs the same hooks to run whichever
  // return is taken.
  const page = currentpage ?? stored;
  const { className } = inputs;
  if (!page) return <div className="no-page-yet" />;
  if (page.notFound) {
    return (
      <PageMessage className={classNames('pagenotfound', className)}>
        <AppLabel i18n="page.notfound" component="div" className="message" />
      </PageMessage>
    );
  }
  // An empty list of blocs passes this check and gives a page without blocs. Only a missing list,
  // config or template leads to the message.
  if (!page.template?.config?.blocs) return <MissingTemplate className={className} />;
  if (requireEntity && !page.context.entity) {
    return (
      <PageMessage icon="velmar-warning" className={className}>
        Error, data not found...
      </PageMessage>
    );
  }
  // The event must follow the spread, or the current event in inputs would replace the deferred
  // one.
  return <DynamicPageContent {...inputs} event={event} page={page} pageActions={actions} />;
}

interface PageMessageProps {
  icon?: string;
  className?: string | undefined;
  /** Replaces the link to the home page. */
  action?: ReactNode;
  children: ReactNode;
}

export function PageMessage({
  icon = 'velmar-compass',
  className,
  action = <HomeLink />,
  children,
}: PageMessageProps) {
  useNoTitle();
  return (
    <div className={classNames('dynamicpage', className)}>
      <div className="update-container">
        <i className={`medallion ${icon}`} aria-hidden="true" />
        {children}
        {action}
      </div>
    </div>
  );
}

function MissingTemplate({ className }: { className: string | undefined }) {
  const urlservice = useInjected('urlservice');
  // Outside the shell, the message keeps PageMessage's default link to the home page. Inside it,
  // the link is labelled as a reload and the text depends on the connection.
  if (!isInShell()) {
    return (
      <PageMessage icon="velmar-warning" className={className}>
        <AppTextLabel i18n="page.location.error" component="div" className="message" />
      </PageMessage>
    );
  }
  // The connection is read during the render, so the text doesn't follow a later change until
  // something renders this again.
  return (
    <PageMessage
      icon="velmar-warning"
      className={classNames('bloctheme', className)}
      action={
        <RouterLink role="button" to={urlservice.pageUrl('')}>
          <AppTextLabel i18n="page.location.reload" />
        </RouterLink>
      }
    >
      <AppTextLabel
        i18n={isOnline() ? 'page.location.app.hasnocontent' : 'page.location.app.noconnection'}
        component="div"
        className="message bloctitle"
      />
    </PageMessage>
  );
}

export const [DynamicPage, hookDynamicPage] = replaceable(BuiltInPage);
