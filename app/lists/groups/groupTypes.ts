import type { OpenRecord } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';

/** One piece of a date label: the date in `format`, or else the fixed `content`. */
export interface DateLabelToken {
  format?: string;
  content?: string;
  /** The element's tag name. */
  type?: string;
  className?: string;
}

export type GroupOrderEntry = string | { key: string; labels?: LanguageBag };

export interface GroupBySpec {
  /** A property path. On sessions, "timeslots" means the start of the first slot. */
  name: string;
  /** "asc", "desc", or the groups to show in their order. */
  order?: string | GroupOrderEntry[];
  hideIfNotSet?: boolean;
  notSetLabel?: LanguageBag;
  /** A prefix for each label. */
  labels?: LanguageBag;
  /** The type is "day" or "date". */
  display?: { type?: string; format?: string | DateLabelToken[] };
  /** Read by the older lists only. */
  date?: { startOfDay?: boolean; format?: string };
}

export interface TabsDisplayConfig {
  /** "tags" or "navbar". */
  type?: string;
  hideItemsCount?: boolean;
}

export interface GroupByOptions {
  /** Otherwise groups are separators inside each page. */
  showAsTabs?: boolean;
  tabsDisplay?: TabsDisplayConfig;
  mobileTabsDisplay?: TabsDisplayConfig;
}

/** A plain text, a text key, or date pieces whose `content` is filled in. Never markup. */
export type GroupLabel = string | DateLabelToken[] | undefined;

export interface EntityListGrouping {
  /** The number of items over all groups. */
  totalCount: number;
  /** The items of every group, also of those that are not shown. */
  groups: ReadonlyMap<string, readonly OpenRecord[]>;
  /** The keys of the groups that are shown, in order. */
  groupedItemsKeys: readonly string[];
  groupLabels: ReadonlyMap<string, GroupLabel>;
}
