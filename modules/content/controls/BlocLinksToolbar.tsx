import './BlocLinksToolbar.css';
import { classNames } from '#app/helpers/classNames.ts';
import { MenuItem, type MenuItemEntry } from '#app/pages/blocs/MenuItem.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';

interface LinksToolbarProperties {
  links?: MenuItemEntry[];
  /** Added as a class: "round" renders circles. */
  iconShape?: string;
  /** Gives the links of social networks their brand colours. */
  coloredIcon?: boolean;
}

const iconPrefix = 'velmar-';

/** A column of icon links that floats at the left edge of the screen. */
export function BlocLinksToolbar(props: BlocContentProps<LinksToolbarProperties>) {
  const { links = [], iconShape, coloredIcon } = props.template.properties ?? {};
  return (
    <DynamicBloc {...props} className={classNames(iconShape, coloredIcon && 'colored')} disableActions>
      {links.map((item, index) => (
        <MenuItem
          // biome-ignore lint/suspicious/noArrayIndexKey: links have no ids and are never reordered
          key={`item${index}`}
          item={item}
          className={item.icon?.className?.slice(iconPrefix.length)}
        />
      ))}
    </DynamicBloc>
  );
}
