import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import { isCalendarLink } from '#app/pages/links/calendarLink.ts';
import { filterAction } from '../../blocVisibility.ts';
import type { ItemTemplateProps } from '../itemTypes.ts';

/** The actions of the content that the item stands in. */
export function BlocContentActions({ user, datacontext, page }: ItemTemplateProps) {
  const actions = useInjected('currentBlocContent', null)?.actions;
  if (!actions?.length) return <div className="itembloccontentactions no-actions" />;
  const shown = actions.filter((action) => filterAction(user, datacontext, action));
  return (
    <div className="itembloccontentactions">
      {shown.map(({ link, label, title, displayOptions }, position) => {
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
