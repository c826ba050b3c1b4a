/*
 * Shows the item count and the page links of an older list, or an empty frame with the same class
 * names when there is at most one page. No `onSelect` is passed to `PageLinks`, so its links work
 * by their URL.
 */
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import type { LanguageBag } from '#app/types/texts.ts';
import { PageLinks } from '../pager/PageLinks.tsx';

export interface PagerProps {
  currentPage: number;
  pageCount: number;
  totalCount: number;
  label?: LanguageBag | undefined;
  /**
   * Must have no query of its own, because `?page=` is appended directly. Page index 2 becomes
   * `?page=3`, counted from 1 as `pageInQuery` expects.
   */
  pagerUrl: string;
}

/** The pager of the older lists. Its links navigate, and the list reads the page from the URL. */
export function Pager({ currentPage, pageCount, totalCount, label, pagerUrl }: PagerProps) {
  if (pageCount <= 1) {
    return (
      <div className="pager">
        <div className="nbItems" />
        <div className="paging bloc-lighttext" />
      </div>
    );
  }
  return (
    <div className="pager">
      <div className="nbItems">
        {totalCount} {label && <DynLabel i18n={label} />}
      </div>
      <PageLinks
        currentPage={currentPage}
        pageCount={pageCount}
        urlOf={(page) => `${pagerUrl}?page=${page + 1}`}
      />
    </div>
  );
}
