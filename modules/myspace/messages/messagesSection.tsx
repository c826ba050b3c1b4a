/*
 * Hosts the discussion views, which are loaded on demand, in a layout chosen by `visualstate`. The
 * URL holds the selection: useCurrentDiscussion reads it once for either layout, and choosing a
 * thread changes the URL, which in turn yields the new current thread. The desktop layout also
 * selects a thread by itself when none is current.
 */
import './messagesSection.css';
import { type ComponentType, createElement, useEffect, useEffectEvent } from 'react';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { discussionsModule } from '#app/pages/loading/moduleLoader.ts';
import type { DiscussionThread } from '#app/types/records.ts';
import { listThreads } from '#modules/networking/shared/threads.ts';
import type { MySpaceSectionProps } from '../mySpaceTypes.ts';
import { type DiscussionSelection, useCurrentDiscussion } from './useCurrentDiscussion.ts';

type LayoutProps = MySpaceSectionProps & DiscussionSelection;

/** The views that "module.discussions" exports. */
type DiscussionViews = {
  MySpaceMessagesSmartphone: ComponentType<LayoutProps>;
  BlocDiscussionThreadCurrentThread: ComponentType<Pick<LayoutProps, 'currentDiscussion'>>;
  BlocDiscussionThreadDiscussions: ComponentType<
    Omit<LayoutProps, 'onDiscussionSelected'> & {
      /**
       * Takes no history flag, unlike the hook's callback; the desktop layout supplies it.
       */
      onDiscussionSelected(thread: DiscussionThread | null): void;
    }
  >;
};

/** The list beside the current thread, which is the newest one unless the URL names another. */
function MySpaceMessagesDesktop({ views, ...props }: LayoutProps & { views: DiscussionViews }) {
  const { currentDiscussion, isAwaited, onDiscussionSelected } = props;
  const timeZone = useEventTimeZone();
  const newest = useUserData((data) => listThreads(data.discussionThreads.data, { timeZone })[0], [timeZone]);
  // While a sync may still bring the thread that the URL names, nothing is chosen, or the link
  // would be overwritten too early.
  const fallback = currentDiscussion || isAwaited ? undefined : newest;
  // Lets the effect call the latest callback without depending on it, so a new function on each
  // render doesn't rerun the effect.
  const select = useEffectEvent(onDiscussionSelected);
  useEffect(() => {
    // `false` replaces the history entry, so that Back leaves the page instead of returning to a
    // URL without a thread, which would select one again.
    if (fallback) select(fallback, false);
  }, [fallback]);
  return (
    <div className="myspace-messages myspace-messages-desktop">
      <views.BlocDiscussionThreadDiscussions
        {...props}
        onDiscussionSelected={(thread) => onDiscussionSelected(thread, true)}
      />
      <views.BlocDiscussionThreadCurrentThread currentDiscussion={currentDiscussion} />
    </div>
  );
}

function MySpaceMessages({ views, ...props }: MySpaceSectionProps & { views: DiscussionViews }) {
  const selection = useCurrentDiscussion();
  return props.visualstate?.includes('M') ? (
    <MySpaceMessagesDesktop {...props} {...selection} views={views} />
  ) : (
    <views.MySpaceMessagesSmartphone {...props} {...selection} />
  );
}

/** Loads networking's discussion views and resolves with the section that hosts them. */
export async function loadMySpaceMessages(): Promise<ComponentType<MySpaceSectionProps>> {
  const views = (await discussionsModule()) as DiscussionViews;
  // Each load creates a new component type, so a caller must keep the result: rendering a fresh
  // one would make React remount the section.
  return (props) => createElement(MySpaceMessages, { ...props, views });
}
