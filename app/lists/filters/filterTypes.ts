import type { FilterExpression } from '#app/types/filters.ts';
import type { LanguageBag } from '#app/types/texts.ts';

/** Numbers when set by the time picker, strings when read from the URL. */
export interface TimeOfDayValue {
  hours: number | string;
  minutes?: number | string;
}

export type FilterValue =
  string | number | boolean | readonly (string | number | Date)[] | TimeOfDayValue | null | undefined;

/**
 * What the user has chosen in a list. Besides the fixed keys, a key is a field of the entity or the name of a
 * searchable field; several values are a list, or one string joined by "+".
 */
export interface EntityFilterSet {
  searchtext?: string;
  /** Days as "YYYY-MM-DD", or "all". */
  timeslotday?: string | readonly (string | Date)[];
  timeslottime?: TimeOfDayValue | null;
  timeslottimefrom?: TimeOfDayValue | null;
  timeslottimeto?: TimeOfDayValue | null;
  [key: string]: FilterValue;
}

export interface SearchableFieldSpec {
  name: string;
  /** "timeslotdays" or "timeslothour"; otherwise the entity's field of this name decides the widget. */
  type?: string;
  /** The collection of the event's data that the entity refers to, or "timeslots". */
  fromEntities?: string;
  mapping?: { id: string; label?: string[] };
  label?: LanguageBag;
  /** The text of a select's "any" option. */
  defaultText?: LanguageBag;
  /** Related records that fail it are not offered. */
  entityFilter?: FilterExpression[];
  isExpanded?: boolean;
  /** Filters through links only. The older lists show a widget anyway. */
  isHidden?: boolean;
  display?: { type?: string; format?: { format: string; component?: string; className?: string }[] };
}

export interface ListFiltersSchema {
  /** The properties in which the search text is looked for. */
  textsearch?: string[];
  textsearchPlaceholder?: LanguageBag;
  searchablefields?: SearchableFieldSpec[];
}

export interface EntitySortSpec {
  propName?: string;
  /** Anything but "desc" sorts ascending. */
  order?: string;
}
