/*
 * Describes what the teaser blocs receive: properties set on the template, and a state that can
 * carry the item template. Both build on BlocContentProps.
 */
import type { SortAndFilterProperties } from '#app/pages/items/SortAndFilterItems.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { ItemTemplateConfig } from '#app/types/templates.ts';
import type { LanguageBag } from '#app/types/texts.ts';

export interface TeaserProperties extends SortAndFilterProperties {
  /** The ids of the records to show. */
  whitelist?: string[] | null;
  /** The page that an item links to, with placeholders. */
  targetPage?: string;
  disableNavigation?: boolean;
  templateProperties?: OpenRecord;
  allowEmpty?: boolean;
  emptyMessage?: LanguageBag;
  minCarouselItems?: number;
}

export interface TeaserState {
  itemtemplate?: ItemTemplateConfig;
}

/**
 * A bloc adds its own properties by intersection, as in TeaserProps<SessionsProperties>. The
 * default, unknown, adds nothing, since X & unknown is X.
 */
export type TeaserProps<Properties = unknown, State = unknown> = BlocContentProps<
  TeaserProperties & Properties,
  TeaserState & State
>;
