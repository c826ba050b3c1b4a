/*
 * Shows a search box over the recommended people, with the search results between them once there
 * are some. Text typed into the box runs through usePersonSearch, whose state useLastResults turns
 * into a list that survives the next search. The recommendations come from the user record and do
 * not depend on the search, so they stay visible below the results. With no recommendations, a
 * teaser linking to the user's own page takes their place after the first sync.
 */
import './cardLists.css';
import { useMemo, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import type { AsyncState } from '#app/helpers/async/useAsync.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import type { Person } from '#app/types/records.ts';
import { BlocSearchInputComponent } from '#modules/networking/shared/contacts/BlocSearchInputComponent.tsx';
import { usePersonSearch } from '#modules/networking/shared/contacts/personSearch.ts';
import { getRecommendedPeople } from '#modules/networking/shared/networkingHelpers.ts';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';
import { ContactsList } from './ContactsList.tsx';

const searchPause = 500;

/** The latest results, which stay while the next search runs and when it fails. */
function useLastResults(result: AsyncState<Person[]>): Person[] | undefined {
  const [last, setLast] = useState<Person[]>();
  // Idle clears the list, success replaces it, and loading or error keep the previous one. If
  // "roy" found one person and the next search fails, that person is still returned; before a
  // first success there is nothing to keep, so the result is undefined.
  const current = result.status === 'idle' ? undefined : result.status === 'success' ? result.value : last;
  // Setting state during rendering makes React render again at once, before the children. The
  // comparison ends that loop, provided that a successful result keeps the same array from one
  // render to the next.
  if (current !== last) setLast(current);
  return current;
}

/** The people whom the platform recommends, below a search of all attendees. */
export function RecommandedContacts(props: MySpaceModuleProps) {
  const { user, urlservice, style } = props;
  const search = usePersonSearch(searchPause);
  const { result } = search;
  // An empty array still counts as found, so a search without matches shows its heading and the
  // empty text, whereas undefined hides the whole block.
  const found = useLastResults(result);
  // Recomputed only when the user record changes, not on renders that the search causes.
  const recommended = useMemo(() => getRecommendedPeople(user), [user]);
  return (
    <div className="recommandedcontacts myspace-cardlists" style={style}>
      <div className="searchpanel">
        <div className="searchbox">
          <BlocSearchInputComponent search={search} i18n="networking.contacts.searchcontact" />
        </div>
      </div>
      {result.status === 'loading' && !found && <Loader />}
      {result.status === 'error' && (
        <ErrorState i18n="networking.contacts.searchfailed" onRetry={result.retry} />
      )}
      {found && (
        <>
          <div className="resultsheader">
            <AppTextLabel component="h2" className="separator" i18n="networking.search.results" />
            {result.status === 'loading' && <Loader />}
          </div>
          <ContactsList
            {...props}
            items={found}
            listId="search"
            emptyItemsTrad="networking.contacts.searchempty"
          />
          {recommended.length > 0 && (
            <AppTextLabel component="h2" className="separator" i18n="networking.recos" />
          )}
        </>
      )}
      {recommended.length > 0 ? (
        <ContactsList {...props} items={recommended} listId="recommandations" />
      ) : (
        <AfterFirstSync>
          <EmptyState
            className="no-recommandedcontacts"
            icon="velmar-sparkles"
            i18n="networking.recommandations.teaser"
            action={
              <RouterLink className="btn" to={urlservice.pageUrl('me')}>
                <AppTextLabel i18n="networking.recommandations.updateprofil" />
              </RouterLink>
            }
          />
        </AfterFirstSync>
      )}
    </div>
  );
}
