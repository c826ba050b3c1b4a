/*
 * Renders the template's links that the current user may see, in their stored order. Each entry
 * passes through `filterAction` with a context built from the event, the user and the custom
 * context, and the ones left become `MenuItem` elements. The component is exported through
 * `replaceable`, together with a hook for putting another one in its place.
 */
import { useMemo } from 'react';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { BlocTheme, StyleRecord } from '#app/types/config.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import { filterAction } from '../blocVisibility.ts';
import { getShellContext } from '../dataContext.ts';
import { replaceable } from '../replaceable.tsx';
import { useBoundActions } from '../useBoundActions.ts';
import { MenuItem, type MenuItemEntry } from './MenuItem.tsx';

interface MenuItemsProperties {
  items?: MenuItemEntry[];
  /**
   * Added to the classes of every entry shown. `itemStyle` is shared in the same way, but an
   * entry's own `style` wins over it in `MenuItem`.
   */
  itemClassName?: string;
  itemStyle?: StyleRecord;
}

export interface BlocMenuItemsProps
  extends Pick<BlocContentProps<MenuItemsProperties>, 'template' | 'event' | 'customcontext'> {
  theme?: BlocTheme | null | undefined;
}

/** A list of links. Clicking one closes the app menu. */
export function BlocMenuItemsControl(props: BlocMenuItemsProps) {
  const { event, template, customcontext } = props;
  // Read from the store because the props carry no user. A change of the user there renders the
  // list again and applies the sign-in rules anew.
  const user = useAppSelector((state) => state.user);
  const { showMenu } = useBoundActions(metadataActions);
  // This is what an entry's `showIf` condition is evaluated against; `customcontext` sits under
  // its own key.
  const context = useMemo(
    () => ({ ...getShellContext(event, user), customcontext }),
    [event, user, customcontext],
  );
  const { items, itemClassName, itemStyle } = template.properties ?? {};
  return (
    <div className="links-list">
      {items
        ?.filter((item) => filterAction(user.currentUser, context, item))
        .map((item, position) => (
          <MenuItem
            // biome-ignore lint/suspicious/noArrayIndexKey: links have no ids and are never reordered
            key={position}
            item={item}
            className={classNames(itemClassName, item.displayOptions?.isSecondary && 'lightbtn')}
            style={itemStyle}
            onClick={() => showMenu(false)}
            theme={props.theme}
          />
        ))}
    </div>
  );
}

/** @public Another build replaces the component through it. */
export const [BlocMenuItems, hookMenuItemsBloc] = replaceable(BlocMenuItemsControl);
