/*
 * Shows a collection's name and hit count as a toggle button, and reports the group's key when it
 * is pressed; the parent holds the selection.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { ResultGroup } from './resultGroups.ts';

interface GlobalSearchResultGroupProps {
  group: ResultGroup;
  isSelected: boolean;
  onSelect(key: string): void;
}

/** The heading of one collection, with its number of hits. */
export function GlobalSearchResultGroup({ group, isSelected, onSelect }: GlobalSearchResultGroupProps) {
  // A collection's own label takes precedence. Otherwise the text key is formed from the type, so
  // "exhibitor" gives "globalsearch.exhibitors".
  const { label, type } = group.collection;
  return (
    <h3
      className={classNames(
        'search-result-group clickable bloc-lightbghover',
        isSelected && 'bloc-accent selected',
      )}
    >
      <button
        type="button"
        className="plainbtn"
        aria-pressed={isSelected}
        onClick={(click) => {
          // The headings are placed inside the bloc's title, so the click is kept from any
          // handlers on the elements around them.
          click.stopPropagation();
          onSelect(group.key);
        }}
      >
        {label ? (
          <DynLabel i18n={label} className="collectioname" />
        ) : (
          <AppTextLabel i18n={`globalsearch.${type}s`} className="collectioname" />
        )}{' '}
        <span className="nbitems">{group.items.length}</span>
      </button>
    </h3>
  );
}
