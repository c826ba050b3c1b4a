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
  /** Chosen, filtered and sorted already. */
  items: readonly (OpenRecord | null | undefined)[] | null | undefined;
  itemtemplate?: ItemTemplateConfig | ItemTemplateNode | null | undefined;
  /** Draws an item in the place of the template. */
  onGetItem?: ((props: TeaserItemsProps, item: OpenRecord) => ReactNode) | undefined;
  /** Alignment and layout, in the place of the content's properties. */
  itemproperties?: OpenRecord | null | undefined;
  defaultItemsAlign?: ItemsSetting | undefined;
  defaultItemsLayout?: ItemsSetting | undefined;
  /** A carousel needs more items than that. */
  minCarouselItems?: number | null | undefined;
  /** The bloc shows without items too, with the message. */
  allowEmpty?: boolean | undefined;
  emptyMessage?: LanguageBag | null | undefined;
  /** The items of a list alone, without frame and title. */
  renderOnlyContent?: boolean | undefined;
  /** How the fields of the items' kind are defined. */
  entitySchema?: FieldTemplateRecord | null | undefined;
  /** What the parts of the items may ask of their list. */
  templateProperties?: OpenRecord | undefined;
  onItemClick?: ((item: OpenRecord, event: MouseEvent) => void) | undefined;
  linkto?: ItemPath | null | undefined;
  itemClassName?: string | undefined;
  /** Items are edited in their place where both this and `editable` are set. */
  templateEditable?: boolean | undefined;
  onEditData?: ((items: OpenRecord[]) => void) | undefined;
}

/** What a list, a timeline or a carousel is drawn from. */
export interface TeaserDisplayProps
  extends TeaserItemsProps,
    Pick<ItemsProperties, 'itemsAlign' | 'itemsLayout'> {
  /** What every item is drawn by. */
  node: ItemTemplateNode | undefined;
  /** The style sheet of the item template. */
  sheet: ReactNode;
}
