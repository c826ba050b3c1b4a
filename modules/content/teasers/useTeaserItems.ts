/*
 * Turns the inputs of a bloc into its list of records. A select function picks candidates from the
 * event data, a shuffle may reorder them, and SortAndFilterItems then applies the properties. The
 * dependency list decides when this runs again, so its values must keep their identity between
 * renders. Callers have to cope with an undefined result.
 */
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { shuffle } from '#app/lists/shuffle.ts';
import { SortAndFilterItems } from '#app/pages/items/SortAndFilterItems.ts';
import { useItemInputs } from '#app/pages/items/useItemInputs.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { PageEntityContext } from '#app/types/pages.ts';
import type { OpenRecord, RecordStub } from '#app/types/records.ts';
import type { UserState } from '#app/types/state.ts';
import type { I18nState } from '#app/types/texts.ts';
import type { TeaserProperties, TeaserProps } from './teaserTypes.ts';

export interface SelectionInputs<Properties = unknown> {
  data: EventRepository;
  user: UserState;
  i18n: Pick<I18nState, 'currentLanguageCode'>;
  properties: Partial<TeaserProperties & Properties>;
  context: PageEntityContext;
}

interface SelectionOptions {
  /** The selection reads the user's database, so it runs again whenever that changes. */
  readsUserData?: boolean | undefined;
  /** Without a `sort`, each opening of the page shows another order. */
  randomize?: boolean;
}

/**
 * One shared object: a new {} in each render would count as a changed dependency and repeat the
 * selection.
 */
const noProperties = {};

/** A teaser's records, filtered, sorted and capped by its properties. `select` must keep its identity. */
export function useTeaserItems<Properties, T extends OpenRecord & RecordStub>(
  props: TeaserProps<Properties>,
  select: (inputs: SelectionInputs<Properties>) => readonly T[],
  { readsUserData, randomize }: SelectionOptions = {},
): readonly T[] | undefined {
  const { i18n, template } = props;
  const { context, pagelock } = props.page;
  const settled = useItemInputs(props);
  // The user from props is the live one; the settled one comes from useItemInputs and spares
  // selections that don't read user data from running again.
  const { user } = readsUserData ? props : settled;
  const properties: SelectionInputs<Properties>['properties'] = template.properties ?? noProperties;
  return useEventData(
    (data) => {
      const records = select({ data, user, i18n, properties, context });
      // A sort given as an array does not count here, so those records are shuffled before
      // SortAndFilterItems gets them.
      const isSorted = !Array.isArray(properties.sort) && properties.sort?.propName;
      const ordered = randomize && !isSorted ? shuffle(records, pagelock) : records;
      return SortAndFilterItems(
        user,
        i18n,
        ordered,
        properties,
        false,
        randomize ? undefined : context.entity,
      );
    },
    [select, user, i18n, properties, context, randomize, pagelock],
  );
}
