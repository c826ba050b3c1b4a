/*
 * Draws a previous arrow, the page numbers and a next arrow. `formatPager` picks the page indexes
 * and marks the gaps, and `renderPage` turns each entry into a link or dots. Indexes count from 0
 * throughout, and 1 is added just for the text and label of a page. The caller decides through
 * `urlOf` and `onSelect` whether a click follows the link or is handled in place.
 */
import './Pager.css';
import '../texts/register.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { ListLink } from '../ListLink.tsx';
import { formatPager } from './formatPager.ts';

interface PageLinksProps {
  currentPage: number;
  pageCount: number;
  urlOf(page: number): string;
  /** Handles a click instead of the link. */
  onSelect?: ((page: number) => void) | undefined;
  /** The current page is a link too. */
  canReselect?: boolean | undefined;
}

/** The arrows and page numbers of both pagers. */
export function PageLinks({ currentPage, pageCount, urlOf, onSelect, canReselect }: PageLinksProps) {
  const { translate } = useI18nResource();
  const linkTo = (page: number) => ({ to: urlOf(page), onSelect: onSelect && (() => onSelect(page)) });
  // Out of range means index -1 on the first page, or 5 on the last of 5 pages. The arrow is still
  // drawn then, but without a target and marked as disabled.
  const renderArrow = (page: number, className: string, label: string) =>
    page >= 0 && page < pageCount ? (
      <ListLink {...linkTo(page)} className={`${className} bloc-lighttext clickable`} aria-label={label} />
    ) : (
      <ListLink className={`${className} disabled`} aria-label={label} aria-disabled />
    );
  // With 12 pages and index 5 selected, `formatPager` gives 0, a gap, 3 to 6, a gap and 11, which
  // reads 1 ... 4 5 6 7 ... 12. The two gap names differ, so they can serve as React keys beside
  // the numbers.
  const renderPage = (page: number | string) => {
    if (typeof page === 'string') {
      return (
        <span key={page} className="pages-dash" aria-hidden="true">
          ...
        </span>
      );
    }
    // The current page gets a target just with `canReselect`; otherwise the spread adds nothing
    // and it stays a plain marker.
    const attributes =
      page === currentPage
        ? {
            className: 'pagenav page selected bloc-accentbg',
            'aria-current': 'page' as const,
            ...(canReselect && linkTo(page)),
          }
        : { className: 'pagenav page bloc-lightborder bloc-lighttext clickable', ...linkTo(page) };
    return (
      <ListLink
        key={page}
        aria-label={translate('entitylist.pager.page', { page: page + 1 })}
        {...attributes}
      >
        {page + 1}
      </ListLink>
    );
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a list may have two pagers, and landmarks must be unique
    <div className="paging bloc-lighttext" role="group" aria-label={translate('entitylist.pager.label')}>
      {renderArrow(currentPage - 1, 'pagenav velmar-chevron-left previous', translate('actions.previous'))}
      <div className="pages">
        <div className="pages-items">{formatPager(pageCount, currentPage).map(renderPage)}</div>
      </div>
      {renderArrow(currentPage + 1, 'pagenav velmar-chevron-right next', translate('actions.next'))}
    </div>
  );
}
