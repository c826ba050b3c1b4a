/** Turns an event's domains and themes into editable sections of interests, and sections back into preferences. */
import { sameId } from '#app/helpers/records/ids.ts';
import type {
  EntityTemplate,
  EventConfiguration,
  EventTheme,
  NetworkingChoices,
  NetworkingPreferences,
} from '#app/types/records.ts';
import type { Label } from '#app/types/texts.ts';

export { checkIfNetworkingAllowed } from '#app/data/checkIfNetworkingAllowed.ts';

/**
 * A label is either one plain text or a set of texts by language. Both forms can be sorted
 * together, since the comparison below reads either.
 */
interface Labelled {
  label?: Label | undefined;
}

export interface NetworkingPreferenceValue extends Labelled {
  key: string;
  search: boolean;
  propose: boolean;
}

export interface NetworkingPreferenceSection extends Labelled {
  /** The key of a category, or the id of a theme. */
  key: string;
  /**
   * Decides which list of the preferences the section goes back to: domains are saved under
   * `categoryId`, themes under `eventThemeId`.
   */
  type: 'domain' | 'theme';
  /**
   * True as soon as the preferences hold an entry for the section, even one without any chosen
   * value.
   */
  selected: boolean;
  /**
   * Missing for a theme that lists no domains. `getSectionPrefsDetails` then reads it as an empty
   * list.
   */
  values?: NetworkingPreferenceValue[] | undefined;
}

/** Keys may be stored as numbers or as text. */
const isSameKey = (a: unknown, b: unknown) => String(a) === String(b);

/** Preferences are free-form JSON written by an attendee, and are rendered on other people's screens. */
const listOf = <T>(list: readonly T[] | null | undefined): T[] =>
  Array.isArray(list) ? list.filter((entry) => entry != null) : [];

/** Compares labels by code unit. Items without a label in the language come last. */
export const getSortingForLanguage = (language: string | null | undefined) => {
  const textOf = ({ label }: Labelled) => (typeof label === 'string' ? label : label?.[language ?? '']);
  return (a: Labelled, b: Labelled): number => {
    const [first, second] = [textOf(a), textOf(b)];
    // If only the first label is missing, this gives 1 - 0 = 1 and puts it after the second. If
    // both are missing it gives 0, and the stable sort keeps their order.
    if (!first || !second) return Number(!first) - Number(!second);
    // Code units put capitals before small letters: for "Zoo" and "art" this is 0 - 1 = -1, so
    // "Zoo" comes first.
    return Number(first > second) - Number(first < second);
  };
};

export function getPreferencesSections(
  language: string | null | undefined,
  configuration: EventConfiguration | null | undefined,
  preferences: NetworkingPreferences | null | undefined,
  themeTemplate: EntityTemplate | null | undefined,
  themes: readonly EventTheme[] | null | undefined,
): NetworkingPreferenceSection[] {
  const byLabel = getSortingForLanguage(language);
  // Turns the keys of one section into values with a label and the attendee's two choices. A key
  // without a definition is dropped, because the empty array disappears in `flatMap`. The key that
  // is returned is the one written in the definition.
  const getValues = (
    keys: readonly string[] | null | undefined,
    definitions: readonly { key: string; labels?: Label }[] | undefined,
    choices: NetworkingChoices | undefined,
  ) =>
    keys
      ?.flatMap((key) => definitions?.find((definition) => isSameKey(definition.key, key)) ?? [])
      .map(({ key, labels }) => {
        // The choices may hold anything, so a list that is not an array counts as no choice. Keys
        // are compared as text: a stored 12 matches "12".
        const isIn = (list: unknown) => Array.isArray(list) && list.some((other) => isSameKey(other, key));
        return { key, label: labels, search: isIn(choices?.search), propose: isIn(choices?.propose) };
      })
      .sort(byLabel);

  const { categories, domains } = configuration?.networkingDomains ?? {};
  const domainSections = (categories ?? []).map((category): NetworkingPreferenceSection => {
    // The first entry for the category wins if there are several. `listOf` has removed null
    // entries, which could not be destructured here.
    const choices = listOf(preferences?.domains).find(({ categoryId }) =>
      isSameKey(categoryId, category.key),
    );
    const values = getValues(category.domains ?? [], domains, choices);
    return { key: category.key, type: 'domain', label: category.labels, selected: Boolean(choices), values };
  });

  // The values of themes take their labels from this field of the theme template, while those of
  // categories take them from the event's configuration.
  const themeValues = themeTemplate?.fields?.find(({ key }) => key === 'networkingdomains')?.valuesList;
  const themeSections = (themes ?? []).map((theme): NetworkingPreferenceSection => {
    const choices = listOf(preferences?.themes).find(({ eventThemeId }) => sameId(eventThemeId, theme.id));
    const values = getValues(theme.networkingdomains, themeValues, choices);
    return { key: theme.id, type: 'theme', label: theme.title, selected: Boolean(choices), values };
  });

  // Domains and themes are mixed into one list by label. With equal labels, domains stay ahead of
  // themes.
  return [...domainSections, ...themeSections].sort(byLabel);
}

/**
 * The reverse of the two flags: a value with both `search` and `propose` set has its key in both
 * lists, and one with neither is in none.
 */
export function getSectionPrefsDetails({ values = [] }: NetworkingPreferenceSection) {
  const keysWith = (flag: 'search' | 'propose') =>
    values.filter((value) => value[flag]).map(({ key }) => key);
  return { search: keysWith('search'), propose: keysWith('propose') };
}

/** Only selected sections count. The other fields of the preferences are kept. */
export function sectionToPrefs(
  sections: readonly NetworkingPreferenceSection[],
  preferences: NetworkingPreferences | null | undefined,
): NetworkingPreferences {
  // Builds one list of the preferences from the sections of a type; `identify` names the field
  // that holds the section's key. The list replaces the stored one entirely, so an entry without a
  // selected section is not carried over. No entries give null, not an empty list.
  function entriesOf<Id>(type: NetworkingPreferenceSection['type'], identify: (key: string) => Id) {
    const entries = sections
      .filter((section) => section.selected && section.type === type)
      .map((section) => ({ ...identify(section.key), ...getSectionPrefsDetails(section) }));
    return entries.length > 0 ? entries : null;
  }
  return {
    ...preferences,
    domains: entriesOf('domain', (categoryId) => ({ categoryId })),
    themes: entriesOf('theme', (eventThemeId) => ({ eventThemeId })),
  };
}
