import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import { CalendarEventGenerator } from '#app/pages/links/calendarExport.tsx';
import { isCalendarLink } from '#app/pages/links/calendarLink.ts';
import { filterAction } from '../../blocVisibility.ts';
import type { ItemTemplateProps } from '../itemTypes.ts';

/** Renders the actions of the content that contains the item. */
export function BlocContentActions({ user, datacontext, page }: ItemTemplateProps) {
  const actions = useInjected('currentBlocContent', null)?.actions;
  if (!actions?.length) return <div className="itembloccontentactions no-actions" />;
  const shown = actions.filter((action) => filterAction(user, datacontext, action));
  return (
    <div className="itembloccontentactions">
      {shown.map(({ link, label, title, displayOptions }, position) => {
        const target = typeof link === 'string' ? { target: link } : link;
        const className = displayOptions?.isSecondary ? 'lightbtn' : '';
        if (isCalendarLink(target)) {
          return (
            <CalendarEventGenerator
              // biome-ignore lint/suspicious/noArrayIndexKey: actions have no ids and are never reordered
              key={position}
              role="button"
              className={className}
              type={target?.action}
              title={label ?? title}
            />
          );
        }
        return (
          <AppLink
            // biome-ignore lint/suspicious/noArrayIndexKey: actions have no ids and are never reordered
            key={position}
            role="button"
            className={className}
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
