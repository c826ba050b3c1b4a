import { DynLabel } from '#app/components/DynLabel.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { BlocAction } from '#app/types/templates.ts';
import { AppLink } from '../../AppLink.tsx';
import { displayContent, holdsShowIf } from '../../blocVisibility.ts';
import { isCalendarLink } from '../../calendarLink.ts';
import type { ItemTemplateProps } from '../itemTypes.ts';

/** The actions of the content that the item stands in. */
export function BlocContentActions({ user, datacontext, page }: ItemTemplateProps) {
  const actions = useInjected('currentBlocContent', null)?.actions;
  if (!actions?.length) return <div className="itembloccontentactions no-actions" />;
  const isShown = (action: BlocAction) =>
    !action.disabled &&
    displayContent(user, action.requireConnexion, action.requireRegistration) &&
    (action.showIf ? holdsShowIf(action, (datacontext ?? {}) as PageDataContext) : !action.disabledOnApp);
  return (
    <div className="itembloccontentactions">
      {actions.filter(isShown).map(({ link, label, title, displayOptions }, position) => {
        const target = typeof link === 'string' ? { target: link } : link;
        if (isCalendarLink(target)) return null;
        return (
          <AppLink
            // biome-ignore lint/suspicious/noArrayIndexKey: actions have no ids, and their order is theirs
            key={position}
            role="button"
            className={displayOptions?.isSecondary ? 'lightbtn' : ''}
            link={target}
            context={page?.context}
            datacontext={datacontext}
          >
            <DynLabel i18n={label ?? title} />
          </AppLink>
        );
      })}
    </div>
  );
}
