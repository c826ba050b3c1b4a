import type { MouseEvent, ReactNode } from 'react';
import type { SortAndFilterProperties } from '#app/pages/items/SortAndFilterItems.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig, ItemTemplateNode } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import type { EntityFilterSet, ListFiltersSchema } from './filters/filterTypes.ts';
import type { EntityListGrouping, GroupByOptions, GroupBySpec } from './groups/groupTypes.ts';

/** What the user asks a list to show. */
export interface ListRequest {
  /** Counted from 0. */
  currentPage: number;
  currentGroup?: string | null;
  pageSize: number;
  filters: EntityFilterSet;
}

/** The state of a list bloc. The list's components only read it, and ask for a new one with `updateFilter`. */
export interface EntityListBlocState extends ListRequest {
  /** "Session", "Person", "Exhibitor" or "EventMessage". */
  entityname?: string;
  /** With tabs, both counts are those of the current group. */
  pageCount: number;
  totalCount: number;
  itemtemplate?: ItemTemplateConfig;
  /** The items of the current page. */
  items: readonly OpenRecord[] | null;
  /** Only for lists that query a server. */
  loading?: boolean;
  hasFailed?: boolean;
  /** Only when groups are shown as tabs. */
  grouped?: EntityListGrouping;
}

/** What organisers configure on a list bloc. */
export interface EntityListProperties extends SortAndFilterProperties {
  pageSize?: number;
  filters?: ListFiltersSchema;
  disableSearch?: boolean;
  disableClick?: boolean;
  /** Only the first entry counts. */
  groupBy?: GroupBySpec[];
  groupByOptions?: GroupByOptions;
  /** "bottom" or "both"; above the items otherwise. */
  pagerPosition?: string;
  /** The word after the item count. */
  itemslabel?: LanguageBag;
  itemsHeader?: LanguageBag;
  className?: string;
  displayMode?: string;
  hideItems?: boolean | number;
  templateProperties?: OpenRecord;
  /** The last three are read by the older lists only. */
  hideFilters?: boolean;
  noPager?: boolean;
  allowShuffle?: boolean;
}

/** What a feature can set on either generation of list. */
export interface ListOptions {
  /** The URL of the list's page, for the links of the older pager. */
  pagerUrl?: string | undefined;
  className?: string | undefined;
  itemClassName?: string | undefined;
  itemsAlign?: string | undefined;
  itemsLayout?: string | undefined;
  entitySchema?: FieldTemplateRecord | null | undefined;
  templateProperties?: OpenRecord | undefined;
  linkto?: ((item: OpenRecord) => string) | undefined;
  onEntityClicked?(item: OpenRecord): void;
  globalActionTitle?: string | undefined;
  globalActionClick?(event: MouseEvent<HTMLButtonElement>): void;
  /** Replaces the item template. */
  onGetItem?(item: OpenRecord, template: ItemTemplateNode | undefined): ReactNode;
  onGetNoItem?(): ReactNode;
  onGetPager?(): ReactNode;
}

export interface ListBlocProps
  extends Omit<BlocContentProps<EntityListProperties, EntityListBlocState>, 'blocState'>,
    ListOptions {
  blocState?: EntityListBlocState | undefined;
}

export interface EntityListProps extends ListBlocProps {
  updateFilter(
    group: string | null | undefined,
    page: number,
    pageSize: number,
    filters: EntityFilterSet,
  ): void;
}

/** The older lists have no tabs, so their `updateFilter` takes no group. */
export interface AllEntitiesListProps extends ListBlocProps {
  updateFilter(page: number, pageSize: number, filters: EntityFilterSet): void;
}

/** The props of the components inside a list of either generation. */
export interface ListViewProps extends ListBlocProps {
  blocState: EntityListBlocState;
  /** Asks for the same list with some values changed. */
  requestChange(change: Partial<ListRequest>): void;
}
