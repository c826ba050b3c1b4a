/*
 * Shows the thread list and the open thread side by side, or one at a time in a narrow bloc. A
 * click in the list only pushes a new URL; the thread is then looked up from the route's search
 * string and copied by an effect into the bloc's state. That copy fills the thread panel when the
 * URL no longer names a thread. Users who may not network get a teaser instead, and those without
 * threads an empty state.
 */
import './BlocDiscussionThread.css';
import { useEffect, useState } from 'react';
import { ContainerQuery } from '#app/components/layout/ContainerQuery.tsx';
import { useRouter } from '#app/components/router.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { parseQuery, queryValue } from '#app/helpers/urls/queryString.ts';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { UserRepository } from '#app/types/database.ts';
import type { BlocContentProps, BlocDataInit } from '#app/types/pages.ts';
import type { DiscussionThread, OpenRecord } from '#app/types/records.ts';
import { NetworkingTeaser } from '../../shared/NetworkingTeaser.tsx';
import { findThreadWith, listThreads } from '../../shared/threads.ts';
import { ThreadList } from '../list/ThreadList.tsx';
import { ThreadView } from '../thread/ThreadView.tsx';
import type { ThreadOptions } from '../thread/threadTypes.ts';

export interface DiscussionThreadBlocState {
  /** Stays open when the URL stops naming it. */
  currentDiscussion: DiscussionThread | null;
}

type Props = BlocContentProps<OpenRecord, DiscussionThreadBlocState>;

/**
 * Sets the state up by changing the object it is given, and returns nothing.
 */
export const blocDiscussionThreadData: BlocDataInit<OpenRecord, DiscussionThreadBlocState> = (
  _page,
  blocState,
) => {
  blocState.currentDiscussion = null;
};

/**
 * Defined once for the module, so its identity never changes and the memoised messages are not
 * rendered again on its account.
 */
const options: ThreadOptions = {
  withCompany: false,
  pageSize: 100,
  hasEarlierPages: false,
  hasAnchors: false,
  hasInvitations: false,
  hasExhibitorPicker: false,
};

/**
 * The keys are the state names checked in Panels: a width of 1023 gives "S", 1024 gives "L".
 */
const query = { S: { maxWidth: 1023 }, L: { minWidth: 1024 } };

const noThreads = (
  <AfterFirstSync>
    <EmptyState icon="velmar-messages-square" i18n="discussionthreads.nomessage" />
  </AfterFirstSync>
);

/** "?discussion=<thread id>" names a thread, "?with=<person id>" the private thread with that person. */
function threadNamedBy(
  search: string,
  data: UserRepository,
  timeZone: string | undefined,
): DiscussionThread | undefined {
  const values = parseQuery(search);
  const [id, personId] = [queryValue(values, 'discussion'), queryValue(values, 'with')];
  // An id takes precedence, even if no such thread is stored: the result is then undefined, and
  // "with" is not tried.
  if (id) return data.discussionThreads.findOne({ id });
  return personId ? findThreadWith(data, personId, timeZone) : undefined;
}

/** The older chat page. */
export function BlocDiscussionThread(props: Props) {
  const hasThreads = useUserData((data) => data.discussionThreads.count() > 0, []);
  function body() {
    // Checked before the threads, so a user without this permission gets the teaser even if
    // threads are stored.
    if (!props.user.currentUser?.detail.allowNetworking) return <NetworkingTeaser />;
    if (hasThreads) return <Panels {...props} />;
    return (
      <div className="tutorial">
        <div className="card">{noThreads}</div>
      </div>
    );
  }
  return <DynamicBloc {...props}>{body()}</DynamicBloc>;
}

/** The list beside the open thread, or sliding over it in a narrow bloc. The URL alone selects a thread. */
function Panels({ user, urlservice, blocState, update }: Props) {
  const { history, route } = useRouter();
  const { search } = route.location;
  const timeZone = useEventTimeZone();
  const named = useUserData((data) => threadNamedBy(search, data, timeZone), [search, timeZone]);
  // The URL wins over the kept thread. After "?discussion=7" is left for the plain chat page,
  // named is undefined and thread 7 remains current.
  const current = named ?? blocState?.currentDiscussion;
  useEffect(() => {
    // Since blocState is a dependency, an update can run this effect again. The comparison of ids
    // ends that cycle once the named thread has been stored.
    if (named && !sameId(named.id, blocState?.currentDiscussion?.id)) update({ currentDiscussion: named });
  }, [named, blocState, update]);

  const [filter, setFilter] = useState('');
  const threads = useUserData(
    (data) => listThreads(data.discussionThreads.data, { filter, undatedFirst: true, timeZone }),
    [filter, timeZone],
  );
  const open = ({ id }: DiscussionThread) => {
    // Compared with named, not current: back on the narrow list, the last thread is still current,
    // and a tap on it must open it again. A thread already in the URL adds no second history
    // entry.
    if (!sameId(id, named?.id)) history.push(urlservice.pageUrl(`chat?discussion=${encodeURIComponent(id)}`));
  };

  // Empty until the container query reports a state. The panels wait for that, so they don't first
  // appear in the wrong layout.
  const [states, setStates] = useState<string[]>([]);
  const isNarrow = !states.includes('L');
  // In a narrow bloc exactly one panel is inert: the list if the URL names a thread, the thread
  // panel if not. In a wide one both can be used. The kept thread plays no part here, or the list
  // could not come back.
  const isListAway = isNarrow && Boolean(named);
  const isThreadCovered = isNarrow && !named;
  return (
    <ContainerQuery
      className="discussionpanels titledbyheader"
      stateName="statediscussionthread"
      query={query}
      stateChanged={setStates}
    >
      {states.length > 0 && (
        <>
          <div className={classNames('listpanel bloc-defaultbg', isListAway && 'away')} inert={isListAway}>
            <ThreadList
              threads={threads ?? []}
              userId={user.currentUser?.detail.id}
              withCompany={options.withCompany}
              currentId={isNarrow ? undefined : current?.id}
              initialFilter={filter}
              empty={noThreads}
              onFilter={setFilter}
              onSelect={open}
            />
          </div>
          <div className="threadpanel bloc-defaultbg" inert={isThreadCovered}>
            <ThreadView
              thread={current}
              options={options}
              isCovered={isThreadCovered}
              onShowDiscussions={isNarrow ? () => history.push(urlservice.pageUrl('chat')) : undefined}
            />
          </div>
        </>
      )}
    </ContainerQuery>
  );
}
