/*
 * Renders one content with the component that the catalog holds for its type, in the page body,
 * header or footer. Several checks come first: whether the user may load the type, whether the
 * type is registered and its data present, and whether preparing that data failed. Where a problem
 * is shown depends on the place: a page displays an error or a message, other places leave the
 * content out. A custom comparison keeps a content from rendering again when only other contents
 * changed.
 */
import { memo, useCallback, useReducer } from 'react';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { ProvideInjected, useInjected } from '#app/helpers/injectedContext.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { BlocTheme } from '#app/types/config.ts';
import type { BlocState, PageActions, PageDataContext, PageInputs, PageRecord } from '#app/types/pages.ts';
import type { Bloc, BlocContent } from '#app/types/templates.ts';
import { blocsCatalog } from '../blocRegistry.ts';
import { MissingBloc } from '../frame/MissingBloc.tsx';
import { PartBoundary } from '../frame/PartBoundary.tsx';
import { mayLoadBloc } from '../loading/loadBlocs.ts';
import { replaceable } from '../replaceable.tsx';
import { RequireConnexion } from './RequireConnexionPage.tsx';

export interface DynamicPageBlocContentProps extends PageInputs {
  /** Which component of the catalog entry to render. */
  kind: 'component' | 'headerComponent' | 'footerComponent';
  page: PageRecord;
  pageActions: PageActions;
  bloctemplate: Bloc;
  contenttemplate: BlocContent;
  theme: BlocTheme | null | undefined;
  blocState: BlocState | undefined;
  datacontext: PageDataContext;
}

const logger = getLogger('UI');

const blocError = (retry: () => unknown) => <ErrorState i18n="error.unexpected" onRetry={retry} />;

/** Renders one content of a bloc with the component registered for its type. */
function BuiltInBlocContent(props: DynamicPageBlocContentProps) {
  const { kind, page, pageActions, bloctemplate, contenttemplate, blocState } = props;
  const urlservice = useInjected('urlservice');
  // Binds the content's id and the page's id and lock, so a component passes just its new data,
  // such as { count: 1 }. The function stays the same object until one of these changes.
  const update = useCallback(
    (data: BlocState) => pageActions.setBlocData(page.id, page.pagelock, contenttemplate.id, data),
    [pageActions, page.id, page.pagelock, contenttemplate.id],
  );
  // The catalog is a plain object, so React doesn't notice a newly registered type. MissingBloc
  // calls this once the type is loaded, and the next render finds the entry.
  const [, renderAgain] = useReducer((count: number) => count + 1, 0);
  const { type } = contenttemplate;
  // For a signed-in speaker without a registration, 'contacts' gives the request to register and
  // 'myevent' an empty element. With nobody signed in, both are empty.
  if (!mayLoadBloc(type, props.user.currentUser)) {
    // On the pages of these types, speakers and staff who aren't registered would find nothing.
    const isPagesContent = kind === 'component' && props.user.currentUser && type !== 'myevent';
    if (!isPagesContent) return <div className="empty" />;
    return (
      <div className="messagebloc-wrapper">
        <RequireConnexion {...props} />
      </div>
    );
  }
  // Only a page has a content type. A menu or a header leaves a failed bloc out.
  const isOnPage = kind === 'component' && Boolean(page.context.contenttype);
  const entry = blocsCatalog[type];
  // On a page, a component is not rendered before its state exists. Elsewhere blocState may be
  // undefined, and components used there have to cope with that.
  if (!entry || (isOnPage && !blocState))
    return <MissingBloc page={page} template={contenttemplate} onLoaded={renderAgain} />;
  const Component = entry[kind];
  // Normal for the header and footer kinds, which many types don't provide.
  if (!Component) return <div className="empty" />;
  // On a page, retrying refreshes the whole current page, not just this content.
  if (blocState?.hasFailedToInit) return isOnPage ? blocError(pageActions.refreshCurrentPage) : null;
  return (
    <ProvideInjected name="currentBlocContent" value={contenttemplate}>
      <PartBoundary
        name={`bloc ${type}`}
        record={contenttemplate}
        resetKey={props.event}
        fallback={isOnPage ? blocError : null}
      >
        <Component
          id={contenttemplate.id}
          page={page}
          event={props.event}
          rootwebsite={props.rootwebsite}
          user={props.user}
          i18n={props.i18n}
          urlservice={urlservice}
          theme={props.theme}
          customContentCSSClass={entry.customCSSClass ?? ''}
          bloctemplate={bloctemplate}
          template={contenttemplate}
          blocState={blocState}
          location={props.location}
          match={props.match}
          datacontext={props.datacontext}
          pageActions={pageActions}
          update={update}
          customcontext={props.customcontext}
          editable={props.editable}
          patchContent={props.patchContent}
          visualstate={props.visualstate}
        />
      </PartBoundary>
    </ProvideInjected>
  );
}

/**
 * Compared by identity. A prop missing here, such as theme, datacontext or match, doesn't cause a
 * render by itself, and the component keeps its earlier value until another change comes. List any
 * prop that components must follow at once.
 */
const comparedProps = [
  'contenttemplate',
  'blocState',
  'visualstate',
  'location',
  'event',
  'i18n',
  'visualConfiguration',
  'editable',
  'customcontext',
] as const;

// The page record changes whenever any bloc gets data, so only these fields trigger a re-render.
const comparedPageFields = ['pagelock', 'context', 'template'] as const;

/**
 * Returning true skips the render. When a click updates c1 among c0, c1 and c2, the page record
 * changes for all three, but blocState differs for c1 alone, so just that one renders.
 */
function isSameContent(before: DynamicPageBlocContentProps, after: DynamicPageBlocContentProps): boolean {
  const isSame =
    comparedProps.every((name) => before[name] === after[name]) &&
    comparedPageFields.every((name) => before.page[name] === after.page[name]) &&
    before.user.currentUser === after.user.currentUser;
  if (isSame) logger.verbose(`no re-render for bloc ${after.contenttemplate.id}`);
  return isSame;
}

/** @public Another build replaces the component through it. */
export const [DynamicPageBlocContent, hookDynamicPageBlocContent] = replaceable<DynamicPageBlocContentProps>(
  memo(BuiltInBlocContent, isSameContent),
);
