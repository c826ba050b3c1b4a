import { useRef } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { parseQuery, queryValue } from '#app/helpers/urls/queryString.ts';
import type { DiscussionThread } from '#app/types/records.ts';

/** The state of a history entry that directly follows the bare list of threads. */
interface EntryState {
  isOverList?: boolean;
}

/** The current thread is the one that the query key "discussion" names. */
export function useCurrentDiscussion() {
  const { history, route } = useRouter();
  const id = queryValue(parseQuery(route.location.search), 'discussion');
  const isSyncing = useAppSelector(({ appMetaData }) => Boolean(appMetaData.usersyncinprogress));
  // biome-ignore lint/correctness/useExhaustiveDependencies: a sync may end before the views are told of its changes
  const currentDiscussion = useUserData(
    (data) => data.discussionThreads.findOne({ id: id ?? '' }),
    [id, isSyncing],
  );
  const leftLocation = useRef<unknown>(undefined);

  function onDiscussionSelected(thread: DiscussionThread | null, addHistoryEntry: boolean): void {
    const { location } = history;
    const target = {
      pathname: location.pathname,
      search: thread ? `?discussion=${encodeURIComponent(thread.id)}` : '',
    };
    // A page that is on its way out must not change the next page's URL.
    if (location.pathname !== route.location.pathname || location.search === target.search) return;
    if (thread && addHistoryEntry) {
      history.push(target, { isOverList: !currentDiscussion } satisfies EntryState);
    } else if (!thread && (location.state as EntryState | null)?.isOverList) {
      // Going back is asynchronous: a double tap must not go back twice.
      if (leftLocation.current !== location) history.back();
      leftLocation.current = location;
    } else {
      history.replace(target);
    }
  }

  /** A sync may still bring the thread that the URL names. */
  const isAwaited = !currentDiscussion && Boolean(id) && isSyncing;
  return { currentDiscussion, isAwaited, onDiscussionSelected };
}

export type DiscussionSelection = ReturnType<typeof useCurrentDiscussion>;
