/*
 * Renders the blocs of the menu's template with the same component that pages use. That component
 * expects a page record, so one is built from the template and initialised through the store's
 * dispatch. The blocs first render with an uninitialised record, and the initialised one replaces
 * it when ready. A change of user or registration repeats this.
 */
import { useMemo, useState } from 'react';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { uniqueKeys } from '#app/helpers/records/uniqueKeys.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { getShellContext } from '#app/pages/dataContext.ts';
import { initCurrentPageBlocs } from '#app/pages/initCurrentPageBlocs.ts';
import { DynamicPageBloc } from '#app/pages/page/DynamicPageBloc.tsx';
import { pageActions } from '#app/pages/pageService.ts';
import { replaceable } from '#app/pages/replaceable.tsx';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { PageRecord } from '#app/types/pages.ts';
import type { UserState } from '#app/types/state.ts';
import type { MenuTemplate } from '../header/BarLinks.tsx';
import type { MenuPartProps } from './menuTypes.ts';

/**
 * Nothing has to be loaded for this record, so its promise is already resolved.
 */
const makePage = (template: MenuTemplate): PageRecord => ({
  id: `${template.application}.menu.${template.tinyUrl}`,
  tinyurl: template.tinyUrl,
  pagelock: Date.now(),
  data: {},
  template,
  context: {},
  pageargs: null,
  options: {},
  ready: Promise.resolve(),
});

/**
 * Initialises the menu's blocs in a page record of their own, which never becomes the current page, and again for
 * another user, who may see others.
 */
function useMenuPage(
  template: MenuTemplate | null | undefined,
  { currentUser }: UserState,
): PageRecord | undefined {
  const dispatch = useAppDispatch();
  // Both are undefined while nobody is signed in, so signing in or out changes the dependencies
  // below.
  const { id, isRegistered } = currentUser?.detail ?? {};
  // The initialiser runs once, so this record keeps its identity between renders.
  const [pageWithoutData] = useState(() => template && makePage(template));
  // biome-ignore lint/correctness/useExhaustiveDependencies: a sync replaces the user's record without a need for this
  const { value } = useAsync(
    async () => {
      if (!template) return undefined;
      // Each run gets a fresh record, so data of the previous user's blocs is not carried over.
      const page = makePage(template);
      await dispatch(initCurrentPageBlocs(page, template));
      // Returned only after the initialisation, so the rendered blocs don't switch to a
      // half-filled record.
      return page;
    },
    [template, dispatch, id, isRegistered],
    { enabled: Boolean(template), keepPrevious: true },
  );
  // During a later run the previous value stays, so the menu doesn't fall back to blocs without
  // data.
  return value ?? pageWithoutData ?? undefined;
}

function BuiltInBlocs(props: MenuPartProps) {
  const { menuTemplate, event, user, className, customContent: CustomContent } = props;
  const page = useMenuPage(menuTemplate, user);
  const actions = useBoundActions(pageActions);
  // Memoised, so that the blocs receive the same object until the event or the user changes.
  const datacontext = useMemo(() => getShellContext(event, user), [event, user]);
  if (!page) return null;
  const blocs = page.template?.config.blocs ?? [];
  // The keys are in the order of the blocs, which lets the position select the right one below.
  const keys = uniqueKeys(blocs.map(({ id }) => id));
  return (
    <div className={classNames('blocs', className)}>
      {CustomContent && <CustomContent {...props} />}
      {blocs.map((bloc, position) => (
        <DynamicPageBloc
          {...props}
          key={keys[position]}
          datacontext={datacontext}
          blocthemeClass="blocmenu"
          bloctemplate={bloc}
          page={page}
          pageActions={actions}
          theme={props.visualConfiguration?.appMenu}
        />
      ))}
    </div>
  );
}

/** @public Another build replaces the component through it. */
export const [AppMenuTemplateBlocs, hookAppMenuItems] = replaceable<MenuPartProps>(BuiltInBlocs);
