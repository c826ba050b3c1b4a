import { useEffect, useMemo, useState } from 'react';
import { useDispatch } from 'react-redux';
import { classNames } from '#app/helpers/classNames.ts';
import { getShellContext } from '#app/pages/dataContext.ts';
import { initCurrentPageBlocs } from '#app/pages/initCurrentPageBlocs.ts';
import { DynamicPageBloc } from '#app/pages/page/DynamicPageBloc.tsx';
import { pageActions } from '#app/pages/pageService.ts';
import { replaceable } from '#app/pages/replaceable.tsx';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { PageRecord } from '#app/types/pages.ts';
import type { AppDispatch } from '#app/types/state.ts';
import type { MenuTemplate } from '../header/BarLinks.tsx';
import type { MenuPartProps } from './AppMenu.tsx';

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

/** The menu's blocs have their data like those of a page, which never becomes the current one. */
function useMenuPage(template: MenuTemplate | null | undefined): PageRecord | undefined {
  const dispatch = useDispatch<AppDispatch>();
  const [page, setPage] = useState(() => template && makePage(template));
  useEffect(() => {
    if (!template) return undefined;
    let isLatest = true;
    const next = makePage(template);
    dispatch(initCurrentPageBlocs(next, template)).then(() => isLatest && setPage(next));
    return () => {
      isLatest = false;
    };
  }, [template, dispatch]);
  return page ?? undefined;
}

function BuiltInBlocs(props: MenuPartProps) {
  const { menuTemplate, event, user, className, customContent: CustomContent } = props;
  const page = useMenuPage(menuTemplate);
  const actions = useBoundActions(pageActions);
  const datacontext = useMemo(() => getShellContext(event, user), [event, user]);
  if (!page) return null;
  return (
    <div className={classNames('blocs', className)}>
      {CustomContent && <CustomContent {...props} />}
      {page.template?.config.blocs?.map((bloc) => (
        <DynamicPageBloc
          {...props}
          key={bloc.id}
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

export const [AppMenuTemplateBlocs, hookAppMenuItems] = replaceable<MenuPartProps>(BuiltInBlocs);
