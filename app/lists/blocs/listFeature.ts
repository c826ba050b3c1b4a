import type { ItemsSetting } from '#app/pages/itemsProperties.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type { EventState, UserState } from '#app/types/state.ts';
import type { I18nState } from '#app/types/texts.ts';
import type { EntityListBlocState, EntityListProperties, ListOptions, ListRequest } from '../listTypes.ts';

/** What a list's items are computed from. */
export interface ListInputs<Properties> extends ListRequest {
  user: UserState;
  i18n: I18nState;
  event: EventState;
  data: EventRepository;
  properties: Partial<Properties>;
  fieldTemplate: FieldTemplateRecord | undefined;
}

type ListPage = Pick<EntityListBlocState, 'items' | 'pageCount' | 'totalCount'> & { currentPage?: number };

/** Where the items come from. */
export type ListSource<Properties, Extra> =
  /** Returns all local items that match, in order. The list groups and pages them. */
  | { select(inputs: ListInputs<Properties>): readonly OpenRecord[] }
  /** Returns the page itself, for a list whose pages are not slices, such as the days of an agenda. */
  | { computePage(inputs: ListInputs<Properties>): ListPage & Extra }
  /** Asks a server for one page. The list shows a loader, ignores late responses and offers a retry. */
  | { fetchPage(inputs: ListInputs<Properties>): Promise<{ items: OpenRecord[]; totalCount: number }> };

/** What the list keeps besides its visible state. */
export interface ListBookkeeping {
  /** The query that the state was read from, or that it wrote. */
  search: string;
  /** The route that the page was opened with. */
  openedWith: unknown;
  /** See `selectionKey`. */
  selectedFor: string;
}

export type ListState<Extra> = EntityListBlocState & ListBookkeeping & Extra;

export type ListFeatureProps<Properties, Extra> = BlocContentProps<Properties, ListState<Extra>>;

export interface ListControls {
  /** Changes the list and its URL. */
  requestChange(change: Partial<ListRequest>): void;
  /** Computes the current page again, for example after a sync. */
  reload(): void;
}

/** Describes a list bloc. `Extra` is what `computePage` adds to the state. */
export interface ListFeature<
  Properties extends EntityListProperties = EntityListProperties,
  Extra = unknown,
> {
  /** Names the field template too. */
  entityname: string;
  source: ListSource<Properties, Extra>;
  defaultPageSize: number;
  defaultAlign: ItemsSetting;
  defaultLayout?: ItemsSetting;
  itemClassName: string;
  /** The class of the list when its item template brings no style sheet; "defaultitem" when not given. */
  unstyledClassName?: string;
  /** The path of the list's own page, such as "sessions". */
  listPath: string;
  /** The path that an item links to, unless the bloc sets `disableClick`. */
  itemPath?(item: OpenRecord): string;
  /**
   * What a change does to the rest of the URL. "dropOthers", the default: the query holds the list's keys only.
   * "keepOthers": other keys stay. "moveToList": they are dropped, and the path becomes `listPath`.
   */
  urlMode?: 'dropOthers' | 'keepOthers' | 'moveToList';
  /** Opened without a group in the URL, the list shows the group that it was left on. */
  remembersGroup?: boolean;
  /**
   * A hook for the body's further props: `onGetItem`, `onGetPager`, a global action, a changed template …
   * It may run effects, and is not called for the page header.
   */
  useListProps?(
    props: ListFeatureProps<Properties, Extra>,
    controls: ListControls,
  ): ListOptions & Partial<Pick<BlocContentProps<Properties>, 'template' | 'editable'>>;
}
