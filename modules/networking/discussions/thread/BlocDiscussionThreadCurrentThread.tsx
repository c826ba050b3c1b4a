/*
 * Shows the current discussion in the shared thread view with one fixed set of options, in which
 * every optional feature is on and messages come in pages of ten.
 */
import type { DiscussionThread } from '#app/types/records.ts';
import { ThreadView, type ThreadViewProps } from './ThreadView.tsx';
import type { ThreadOptions } from './threadTypes.ts';

export interface CurrentThreadProps extends Pick<ThreadViewProps, 'onShowDiscussions' | 'onClose'> {
  currentDiscussion: DiscussionThread | null | undefined;
}

/**
 * Kept outside the component so that each render passes the same object; ThreadView lists it among
 * the dependencies of its names query.
 */
const options: ThreadOptions = {
  withCompany: true,
  pageSize: 10,
  hasEarlierPages: true,
  hasAnchors: true,
  hasInvitations: true,
  hasExhibitorPicker: true,
};

export function BlocDiscussionThreadCurrentThread(props: CurrentThreadProps) {
  const { currentDiscussion, onShowDiscussions, onClose } = props;
  return (
    <ThreadView
      thread={currentDiscussion}
      options={options}
      onShowDiscussions={onShowDiscussions}
      onClose={onClose}
    />
  );
}
