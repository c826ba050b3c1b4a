import type { MouseEvent, ReactNode } from 'react';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig, ItemTemplateNode } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import type { BlocActionsOptions } from '../frame/BlocActions.tsx';
import type { ItemsProperties, ItemsSetting } from '../itemsProperties.ts';
import type { ItemPath } from './itemTypes.ts';

export interface TeaserItemsProps extends BlocContentProps, BlocActionsOptions {
  className?: string | undefined;
  /** Already filtered and sorted. */
  items: readonly (OpenRecord | null | undefined)[] | null | undefined;
  itemtemplate?: ItemTemplateConfig | ItemTemplateNode | null | undefined;
  /** Renders an item instead of the template. */
  onGetItem?: ((props: TeaserItemsProps, item: OpenRecord) => ReactNode) | undefined;
  /** Overrides the alignment and layout in the content's properties. */
  itemproperties?: OpenRecord | null | undefined;
  defaultItemsAlign?: ItemsSetting | undefined;
  defaultItemsLayout?: ItemsSetting | undefined;
  /** With this many items or fewer, a list is rendered instead of a carousel. */
  minCarouselItems?: number | null | undefined;
  /** Renders the bloc with `emptyMessage` when there are no items. */
  allowEmpty?: boolean | undefined;
  emptyMessage?: LanguageBag | null | undefined;
  /** Renders only the items, without the bloc wrapper and title. */
  renderOnlyContent?: boolean | undefined;
  /** Field definitions of the items' entity kind. */
  entitySchema?: FieldTemplateRecord | null | undefined;
  /** Options that item-template parts read through `ItemTemplateProvider`. */
  templateProperties?: OpenRecord | undefined;
  onItemClick?: ((item: OpenRecord, event: MouseEvent) => void) | undefined;
  linkto?: ItemPath | null | undefined;
  itemClassName?: string | undefined;
  /** Items are editable in place when both this and `editable` are set. */
  templateEditable?: boolean | undefined;
  onEditData?: ((items: OpenRecord[]) => void) | undefined;
}

/** Props of the list, timeline and carousel displays. */
export interface TeaserDisplayProps
  extends TeaserItemsProps,
    Pick<ItemsProperties, 'itemsAlign' | 'itemsLayout'> {
  /** Root node of the item template. */
  node: ItemTemplateNode | undefined;
  /** The style sheet of the item template. */
  sheet: ReactNode;
}
