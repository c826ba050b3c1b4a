import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import type { StyleRecord, VisualConfiguration } from '#app/types/config.ts';
import type { BlocContentProps, PageRecord } from '#app/types/pages.ts';
import type { AppState } from '#app/types/state.ts';
import { filterAction } from '../blocVisibility.ts';
import { getShellContext } from '../dataContext.ts';
import { replaceable } from '../replaceable.tsx';
import { useBoundActions } from '../useBoundActions.ts';
import { MenuItem, type MenuItemEntry } from './MenuItem.tsx';

/** The header and the footer draw it too, outside every page. */
export interface BlocMenuItemsProps extends Pick<BlocContentProps, 'template' | 'event' | 'customcontext'> {
  page?: PageRecord | undefined;
  visualConfiguration?: VisualConfiguration | null | undefined;
}

/** A list of links; following one closes the menu that it may stand in. */
export function BlocMenuItemsControl(props: BlocMenuItemsProps) {
  const { event, template, customcontext } = props;
  const user = useSelector((state: AppState) => state.user);
  const { showMenu } = useBoundActions(metadataActions);
  const context = useMemo(
    () => ({ ...getShellContext(event, user), customcontext }),
    [event, user, customcontext],
  );
  const { items, itemClassName, itemStyle } = (template.properties ?? {}) as {
    items?: MenuItemEntry[];
    itemClassName?: string;
    itemStyle?: StyleRecord;
  };
  return (
    <div className="links-list">
      {items
        ?.filter((item) => filterAction(user.currentUser, context, item))
        .map((item, position) => (
          <MenuItem
            // biome-ignore lint/suspicious/noArrayIndexKey: the links have no ids, and their order is theirs
            key={position}
            item={item}
            className={classNames(itemClassName, item.displayOptions?.isSecondary && 'lightbtn')}
            style={itemStyle}
            onClick={() => showMenu(false)}
            visualConfiguration={props.visualConfiguration}
            page={props.page}
          />
        ))}
    </div>
  );
}

export const [BlocMenuItems, hookMenuItemsBloc] = replaceable(BlocMenuItemsControl);
