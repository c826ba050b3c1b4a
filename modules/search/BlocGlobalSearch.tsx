/*
 * Connects the search hook to the page: the text and the submit handler go to the search bar, and
 * the result is split into groups that become headings. One group is selected, and its hits are
 * listed below. The selection is stored as a key and looked up again in the current groups on each
 * render, so it can't point to a group of an earlier result.
 */
import './BlocGlobalSearch.css';
import { useMemo } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { useEntryState } from '#app/components/useEntryState.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import { GlobalSearchResultGroup } from './GlobalSearchResultGroup.tsx';
import { GlobalSearchResultList } from './GlobalSearchResultList.tsx';
import { groupResults } from './resultGroups.ts';
import type { GlobalSearchProperties } from './resultTemplates.ts';
import { SearchBar } from './SearchBar.tsx';
import { getConfiguration } from './searchCollections.ts';
import { useGlobalSearch } from './useGlobalSearch.ts';

/** `BlocTitle` renders nothing without a header, and here it holds the groups. */
const emptyHeader = {};

/** The search page: a search bar, one heading per collection with hits, and the hits of the selected one. */
export function BlocGlobalSearch(props: BlocContentProps<GlobalSearchProperties>) {
  const { event, user, i18n, template, visualstate } = props;
  const person = user.currentUser?.detail;
  const { input, text, setText, submit, isReady, status, result, retry } = useGlobalSearch(
    i18n.currentLanguageCode,
    event,
    person,
  );
  // Grouping depends on the person and the event as well as the result, so a change of user
  // regroups the same hits.
  const groups = useMemo(
    () => groupResults(result, getConfiguration(event), person),
    [result, event, person],
  );

  const [selectedKey, setSelectedKey] = useEntryState('searchgroup', 'exhibitors');
  // If the stored key is "exhibitors" and that group is absent, the first group is taken. Without
  // groups, `selected` is undefined.
  const selected = groups.find(({ key }) => key === selectedKey) ?? groups[0];
  // This sets state while rendering, which is allowed because the condition ends it: the keys
  // match on the next pass. When there are no groups, the stored key is left as it is and can
  // apply to a later result.
  if (selected && selected.key !== selectedKey) setSelectedKey(selected.key);

  // The order matters. Readiness comes before the status, and the empty message comes last, so
  // that it isn't shown while a search is loading, has failed or has not been made.
  function renderResults() {
    if (!isReady) return <Loader className="loading" i18n="globalsearch.indexing" />;
    if (status === 'loading') return <Loader className="loading" i18n="globalsearch.searching" />;
    if (status === 'idle') return null;
    if (status === 'error') return <ErrorState onRetry={retry} />;
    if (!selected) return <EmptyState className="message" i18n="globalsearch.noresult" />;
    return (
      <div className="searchresults">
        <GlobalSearchResultList key={selected.key} {...props} group={selected} />
      </div>
    );
  }

  // An absent `visualstate` counts as wide. The bar is rendered in one of two places and remounts
  // when the width class changes, but its text survives because it is held by this component's
  // hook.
  const isWide = !visualstate || visualstate.includes('M');
  const searchBar = (
    <SearchBar
      ref={input}
      value={text}
      onChange={setText}
      onSearch={submit}
      isSearching={status === 'loading'}
    />
  );
  return (
    <DynamicBloc {...props}>
      <BlocTitle {...props} header={template.header ? undefined : emptyHeader}>
        {!isWide && searchBar}
        <div className="searchresults-groups" aria-live="polite">
          {isReady &&
            groups.map((group) => (
              <GlobalSearchResultGroup
                key={group.key}
                group={group}
                isSelected={group === selected}
                onSelect={setSelectedKey}
              />
            ))}
        </div>
      </BlocTitle>
      <div className="bloc-content globalsearch">
        {isWide && searchBar}
        <div className="search-results">{renderResults()}</div>
      </div>
    </DynamicBloc>
  );
}
