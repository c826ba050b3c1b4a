import { Loader } from '#app/components/controls/Loader.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useRouter } from '#app/components/router.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import { urlWithQuery } from '#app/helpers/urls/queryString.ts';
import type { Label } from '#app/types/texts.ts';
import { PageLinks } from './PageLinks.tsx';

export interface PagerProps {
  /** Counted from 0. */
  currentPage: number;
  pageCount: number;
  totalCount: number;
  pageSize: number;
  loading?: boolean | undefined;
  /** The word after the count: a text key, or a text per language. */
  label?: Label | undefined;
  /** A click on the current page asks for it again. */
  canReselect?: boolean | undefined;
  swipedTo(page: number): void;
}

/** The item count and the page links of a list. A click asks the owner for the page and does not navigate. */
export function Pager({
  currentPage,
  pageCount,
  totalCount,
  pageSize,
  loading,
  label,
  canReselect,
  swipedTo,
}: PagerProps) {
  getLogger('UI').debug('render AllEntities Pager');
  const { location } = useRouter().route;
  if (!totalCount) return null;
  if (totalCount <= pageSize || pageCount <= 1) return <div className="pager" />;
  return (
    <div className="pager">
      <div className="nbItems">
        {totalCount} {label && <DynLabel i18n={label} />}
        {loading && <Loader display="ring" component="span" />}
      </div>
      <PageLinks
        currentPage={currentPage}
        pageCount={pageCount}
        urlOf={(page) => urlWithQuery(location, { page: page + 1 })}
        canReselect={canReselect}
        onSelect={swipedTo}
      />
    </div>
  );
}
