import './pickers.css';
import { Fragment, type ReactNode, type UIEvent, useRef, useState } from 'react';
import { SearchField } from '#app/components/controls/SearchField.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import type { PartnerQuery, PartnerResponse } from '#app/data/endpoints/partnerFrontApi.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { QueryExpression } from '#app/types/filters.ts';
import type { RecordStub } from '#app/types/records.ts';

export interface PagedListProps<Item, Entry> {
  loadItems(query: PartnerQuery): Promise<PartnerResponse<Item>>;
  /** A change restarts from the first page. */
  filters?: QueryExpression | undefined;
  pageSize?: number;
  /** In pixels. */
  rowHeight: number;
  renderItem(item: Item): ReactNode;
  noItems: ReactNode;
  searchterm: string;
  onSearchTermChange(text: string): void;
  selectedItems: readonly Entry[];
  renderSelectedItem(entry: Entry): ReactNode;
}

const maxRows = 1000;
/** The next page is requested when fewer rows than this are left below the visible ones. */
const rowsAhead = 5;

/** A searchable list that requests its items from a server, page by page, as the user scrolls. */
export function PagedList<Item extends RecordStub, Entry extends RecordStub>(
  props: PagedListProps<Item, Entry>,
) {
  const { translate } = useI18nResource();
  const { searchterm, onSearchTermChange, selectedItems, renderSelectedItem } = props;
  return (
    <div className="pickerpanel pagedlist">
      <SearchField
        label={translate('pagedlist.search.text')}
        value={searchterm}
        onChange={onSearchTermChange}
      />
      <div className="selection">
        {selectedItems.map((entry) => (
          <Fragment key={entry.id}>{renderSelectedItem(entry)}</Fragment>
        ))}
        {selectedItems.length === 0 && <AppTextLabel className="nofilter" i18n="pagedlist.list.nofilter" />}
      </div>
      {/* The key drops the pages of the previous filters, along with any response that is still due. */}
      <Rows key={JSON.stringify(props.filters)} {...props} />
    </div>
  );
}

function Rows<Item extends RecordStub, Entry>(props: PagedListProps<Item, Entry>) {
  const { loadItems, filters, pageSize = 20, rowHeight, renderItem, noItems } = props;
  const loadPage = async (index: number) =>
    (await loadItems({ page: { index, size: pageSize, returnTotalCount: true }, filters })).data;
  // biome-ignore lint/correctness/useExhaustiveDependencies: other filters mount another list
  const first = useAsync(() => loadPage(0), []);
  const [further, setFurther] = useState<Item[][]>([]);
  const isFetching = useRef(false);
  const pages = first.value ? [first.value, ...further] : [];
  const items = pages.flat();
  const hasMore = pages.at(-1)?.length === pageSize && items.length < maxRows;

  async function loadMoreIfNear({ currentTarget: list }: UIEvent) {
    const isNear = list.scrollTop + list.clientHeight >= (items.length - rowsAhead) * rowHeight;
    if (!isNear || !hasMore || isFetching.current) return;
    isFetching.current = true;
    try {
      const page = await loadPage(pages.length);
      setFurther([...further, page]);
    } catch (error) {
      getLogger('UI').error('the next page of a list failed to load', error);
    }
    isFetching.current = false;
  }

  // The browser skips the layout and painting of rows that are out of sight; they stay reachable by keyboard.
  const rowStyle = { height: rowHeight, contentVisibility: 'auto' } as const;
  return (
    <div className="items" onScroll={loadMoreIfNear}>
      <LoadingState {...first} />
      {first.value?.length === 0 && noItems}
      {items.map((item) => (
        <div key={item.id} style={rowStyle}>
          {renderItem(item)}
        </div>
      ))}
    </div>
  );
}
