import { useEffect, useEffectEvent, useState } from 'react';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { useAppSelector, useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { parseQuery, queryValue } from '#app/helpers/urls/queryString.ts';
import type { RouteLocation } from '#app/types/pages.ts';
import type { DiscussionThread } from '#app/types/records.ts';
import { listThreads } from '../../shared/threads.ts';
import { ThreadList } from './ThreadList.tsx';

export interface DiscussionsProps {
  /** Its query key "discussion" names the thread that should be current. */
  location: Pick<RouteLocation, 'search'>;
  currentDiscussion: DiscussionThread | null | undefined;
  /** Null clears the selection. The owner writes the thread's id into the URL. */
  onDiscussionSelected(thread: DiscussionThread | null): void;
  template?: { properties?: { messages?: { selectedDiscussionTheme?: string } } };
  discussionsFilter?: string;
}

/** The user's threads. Keeps its owner's selection in line with the URL. */
export function BlocDiscussionThreadDiscussions(props: DiscussionsProps) {
  const { location, currentDiscussion, onDiscussionSelected, template, discussionsFilter } = props;
  const userId = useAppSelector(({ user }) => user.currentUser?.detail.id);
  const timeZone = useEventTimeZone();
  const [filter, setFilter] = useState(discussionsFilter ?? '');
  const threads = useUserData(
    (data) => listThreads(data.discussionThreads.data, { filter, ignoredId: userId, timeZone }),
    [filter, userId, timeZone],
  );

  const namedId = queryValue(parseQuery(location.search), 'discussion');
  const named = useUserData((data) => data.discussionThreads.findOne({ id: namedId ?? '' }), [namedId]);
  const followUrl = useEffectEvent(() => {
    if (!namedId && currentDiscussion) onDiscussionSelected(null);
    else if (named && !sameId(named.id, currentDiscussion?.id)) onDiscussionSelected(named);
  });
  // Not on a change of the selection: its URL may only arrive with the next render.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a sync may bring the named thread later
  useEffect(() => followUrl(), [namedId, named?.id]);

  return (
    <ThreadList
      threads={threads ?? []}
      userId={userId}
      withCompany
      currentId={currentDiscussion?.id}
      currentTheme={template?.properties?.messages?.selectedDiscussionTheme}
      initialFilter={discussionsFilter}
      onFilter={setFilter}
      onSelect={(thread) => onDiscussionSelected(thread)}
    />
  );
}
