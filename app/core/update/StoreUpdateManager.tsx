/*
 * Connects the update manager to the store: a sync flag goes in, and the progress of an update
 * comes out on the splash. The service is registered when an update is found, which happens before
 * any progress is reported, and unregistered when the update ends without a restart. After a
 * restart the page starts anew, so nothing needs removing.
 */
import type { ReactNode } from 'react';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import { appSplashActions } from '../splash/appSplashService.ts';
import { AppUpdateManager } from './AppUpdateManager.tsx';

/**
 * Registering, reporting and unregistering must share this key, or the splash would keep an entry
 * that nobody removes.
 */
const serviceName = 'codepush';

interface StoreUpdateManagerProps {
  /** The sync that holds an update back. */
  syncFlag: 'eventsyncinprogress' | 'rootwebsitesyncinprogress';
  children?: ReactNode;
}

/** Shows the update on the splash. */
function StoreUpdateManager({ syncFlag, children }: StoreUpdateManagerProps) {
  const dispatch = useAppDispatch();
  const isSyncing = useAppSelector((state) => state.appMetaData[syncFlag]);
  return (
    <AppUpdateManager
      syncReady={!isSyncing}
      onUpdateAvailable={() =>
        dispatch(
          appSplashActions.registerService(serviceName, {
            hasError: false,
            // The manager checks once per mount, so a retry reloads the page to get a new check.
            onRetry: () => window.location.reload(),
          }),
        )
      }
      onCodePushStateChange={async ({ statusKey, progress }) =>
        dispatch(
          appSplashActions.progress(serviceName, {
            progress,
            message: statusKey,
            hasError: statusKey === 'appupdating.error',
          }),
        )
      }
      onFinishUpdate={() => dispatch(appSplashActions.unregisterService(serviceName))}
    >
      {children}
    </AppUpdateManager>
  );
}

interface ManagerProps {
  children?: ReactNode;
}

export const AppEventUpdateManager = ({ children }: ManagerProps) => (
  <StoreUpdateManager syncFlag="eventsyncinprogress">{children}</StoreUpdateManager>
);

export const AppWebsiteUpdateManager = ({ children }: ManagerProps) => (
  <StoreUpdateManager syncFlag="rootwebsitesyncinprogress">{children}</StoreUpdateManager>
);
