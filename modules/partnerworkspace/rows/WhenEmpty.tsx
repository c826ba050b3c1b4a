import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { nonEmptyLabel } from '#app/helpers/texts/textIn.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { LanguageBag } from '#app/types/texts.ts';

export interface FilteredListProperties {
  /** Narrows the list on the server. */
  filterexpr?: FilterExpression[];
  whenEmpty?: LanguageBag;
}

/** The organiser's text for an empty list, if there is one. */
export function WhenEmpty({ icon, text }: { icon: string; text: LanguageBag | undefined }) {
  return nonEmptyLabel(text) ? <EmptyState icon={icon} message={<DynLabel i18n={text} />} /> : null;
}
