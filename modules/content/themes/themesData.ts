/*
 * Reads themes from the event data, either all of them in title order or those named by stubs.
 */
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { EventTheme } from '#app/types/records.ts';
import type { I18nState } from '#app/types/texts.ts';
import { resolveStubs, type Stubs } from '../shared/relations.ts';
import { compareTexts } from '../shared/textOrder.ts';

/** By title. Themes without a title in the current language come first. */
export function getAllThemes(
  { currentLanguageCode }: Pick<I18nState, 'currentLanguageCode'>,
  data: EventRepository,
): EventTheme[] {
  const titleOf = ({ title }: EventTheme) => textIn(title, currentLanguageCode);
  // toSorted returns a new array. Sorting in place would reorder the event data that other readers
  // share.
  return data.eventthemes.data.toSorted((a, b) => compareTexts(titleOf(a), titleOf(b)));
}

export const getThemesByIds = (stubs: Stubs, data: EventRepository): EventTheme[] =>
  resolveStubs(stubs, data.eventthemes);
