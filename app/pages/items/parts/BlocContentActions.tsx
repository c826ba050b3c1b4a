import { useInjected } from '#app/helpers/injectedContext.ts';
import { filterAction } from '../../blocVisibility.ts';
import { Action } from '../../frame/BlocActions.tsx';
import type { ItemTemplateProps } from '../itemTypes.ts';

/** Renders the actions of the content that contains the item. */
export function BlocContentActions({ user, datacontext = {}, page }: ItemTemplateProps) {
  const actions = useInjected('currentBlocContent', null)?.actions;
  if (!actions?.length) return <div className="itembloccontentactions no-actions" />;
  const shown = actions.filter((action) => filterAction(user, datacontext, action));
  return (
    <div className="itembloccontentactions">
      {shown.map(({ type, link, ...action }, position) => (
        <Action
          // biome-ignore lint/suspicious/noArrayIndexKey: actions have no ids and are never reordered
          key={position}
          action={{ ...action, link: typeof link === 'string' ? { target: link } : link }}
          page={page}
          datacontext={datacontext}
        />
      ))}
    </div>
  );
}
