import type { ReactNode } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { lastSyncDate } from './lastSyncs.ts';

interface AfterFirstSyncProps {
  /** The loader's. */
  className?: string;
  /** Says that the user has nothing of a kind. */
  children: ReactNode;
}

/**
 * Shows a loader instead of the message during the first sync of the user's data on a device. A failed `readAgain`
 * sets the date of that sync to 0.
 */
export function AfterFirstSync({ className, children }: AfterFirstSyncProps) {
  const isFirstSync = useAppSelector(
    ({ appMetaData, user: { currentUser } }) =>
      appMetaData.usersyncinprogress && currentUser && !lastSyncDate(currentUser.data, 'fullsync')?.getTime(),
  );
  return isFirstSync ? <Loader className={className} /> : children;
}
