/*
 * Renders the workspace's header: the exhibitor's name, a button that shows the current page's
 * title, and the blocs of the 'mainmenu' template as links. One piece of state, the location at
 * which the menu was opened, decides whether it is unfolded. The button and the links share an
 * Escape handler, so the menu can be closed from either.
 */
import './PartnerWorkspaceMenu.css';
import { type CSSProperties, type KeyboardEvent, useId, useMemo, useRef, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { uniqueKeys } from '#app/helpers/records/uniqueKeys.ts';
import { styleObject } from '#app/helpers/utils.ts';
import { getShellContext } from '#app/pages/dataContext.ts';
import { DynamicPageBloc } from '#app/pages/page/DynamicPageBloc.tsx';
import { pageActions } from '#app/pages/pageService.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { PageInputs, PageRecord } from '#app/types/pages.ts';
import { menuTitle } from './menuTitle.ts';
import type { PartnerPageProps } from './partnerPageClass.tsx';

/** A side bar on wide screens. On narrow ones, the current page's name, which unfolds the links. */
export function PartnerWorkspaceMenu({
  partnercontext,
  ...props
}: Omit<PartnerPageProps, keyof PageInputs> & PageInputs & Pick<PartnerPageProps, 'location'>) {
  const { event, user, location } = props;
  const { translate, translateBag } = useI18nResource();
  const actions = useBoundActions(pageActions);
  const linksId = useId();
  // Remembering where the menu was opened closes it on any navigation.
  const [openedAt, setOpenedAt] = useState<typeof location>();
  // The locations are compared by identity, so the router has to pass the same object until it
  // navigates; a fresh copy on each render would close the menu at once.
  const isOpen = openedAt === location;
  const toggle = useRef<HTMLButtonElement>(null);
  // Does nothing while the menu is closed, so Escape does not pull the focus to the button. When
  // it closes the menu, the focus may be on a link that folds away, so it returns to the button.
  function closeOnEscape({ key }: KeyboardEvent) {
    if (key !== 'Escape' || !isOpen) return;
    setOpenedAt(undefined);
    toggle.current?.focus();
  }

  const template = partnercontext.getTemplate('menu', 'mainmenu');
  // A bloc needs a page record around it, and the menu belongs to no page, so this one holds just
  // the template. It stays the same object until the template changes.
  const page = useMemo(() => ({ template, data: {}, context: {} }) as PageRecord, [template]);
  const datacontext = useMemo(() => getShellContext(event, user), [event, user]);
  // Without a menu template the list is empty, which also hides the button.
  const blocs = template?.config?.blocs ?? [];
  // In the order of `blocs`, so a bloc finds its key by its position.
  const keys = uniqueKeys(blocs.map(({ id }) => id));
  // Either a text key or a language bag, hence the two ways of translating it below. The path
  // '/e/partner-workspace/x1/tasks' gives the label of the link to 'partnerwrk:tasks'.
  const title = menuTitle(blocs, location.pathname);
  // Both are undefined when no menu is configured, and the theme's class is then left out.
  const { themeid, style } = partnercontext.configuration?.menu ?? {};
  return (
    <header
      className={classNames(
        'partnerworkspace-menu bloctheme',
        themeid && `bloctheme-${themeid}`,
        isOpen && 'active',
      )}
      style={styleObject(style) as CSSProperties}
    >
      <div className="partnerworkspace-name">
        <span className="bloc-lighttext">{translate('menu.partnerworkspace')}</span>
        <strong>{partnercontext.exhibitor?.name}</strong>
      </div>
      <button
        ref={toggle}
        onKeyDown={closeOnEscape}
        type="button"
        className="partnerworkspace-menutitle plainbtn"
        hidden={blocs.length === 0}
        aria-expanded={isOpen}
        aria-controls={linksId}
        onClick={(click) => {
          // Keeps the click from the handlers of the elements around the button.
          click.stopPropagation();
          setOpenedAt(isOpen ? undefined : location);
        }}
      >
        <span className="visually-hidden">{translate('menu.partnerworkspace')}</span>{' '}
        <span className="label">{typeof title === 'string' ? translate(title) : translateBag(title)}</span>
        <i className="velmar-chevron-down" />
      </button>
      <nav
        id={linksId}
        className="blocs"
        aria-label={translate('menu.partnerworkspace')}
        onKeyDown={closeOnEscape}
      >
        {blocs.map((bloc, position) => (
          <DynamicPageBloc
            {...props}
            key={keys[position]}
            page={page}
            pageActions={actions}
            bloctemplate={bloc}
            datacontext={datacontext}
            customcontext={partnercontext}
          />
        ))}
      </nav>
    </header>
  );
}
