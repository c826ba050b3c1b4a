import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { onDemand } from '#app/components/onDemand.tsx';
import { getCodeUpdate } from '#app/platform/codeUpdate.ts';
import { isInShell, shellPlatform } from '#app/platform/shell.ts';
import {
  checkForCodeUpdate,
  installCodeUpdate,
  isOtherVersionPublished,
  type UpdateState,
} from './codeUpdate.ts';
import './AppUpdateManager.css';

export interface AppUpdateManagerProps {
  /** No data sync is running. */
  syncReady: boolean;
  shouldNotWaitForSyncReady?: boolean;
  /** Names the version file to compare `binaryVersion` with, in a browser and on Windows. */
  environment?: string;
  binaryVersion?: string;
  onUpdateAvailable(): void;
  onCodePushStateChange(state: UpdateState): Promise<unknown>;
  /** Called when the update ends without a restart. */
  onFinishUpdate(): void;
  notifyUpdateChecking?(checking: boolean): Promise<unknown>;
  onPopupUpdateClick?(): void;
  children?: ReactNode;
}

const UpdatePopover = onDemand(async () => (await import('./UpdatePopover.tsx')).UpdatePopover);

/** How long a running data sync can hold an update back. */
const maxSyncWait = 150_000;

/** Looks for a newer version of the app once per start, and installs it or offers it. */
export function AppUpdateManager({ children, onPopupUpdateClick, ...props }: AppUpdateManagerProps) {
  const [updateAvailable, setUpdateAvailable] = useState(false);
  const [override, setOverride] = useState(false);
  const [forceIgnoreUpdate, setForceIgnoreUpdate] = useState(false);
  const isOffered = !isInShell() || shellPlatform() === 'windows';

  const check = useEffectEvent(async () => {
    const { environment, binaryVersion, notifyUpdateChecking } = props;
    const plugin = getCodeUpdate();
    let found = false;
    if (plugin) {
      await notifyUpdateChecking?.(true);
      found = await checkForCodeUpdate(plugin);
      notifyUpdateChecking?.(false);
    } else if (isOffered && environment && binaryVersion) {
      found = await isOtherVersionPublished(environment, binaryVersion);
    }
    if (found) {
      props.onUpdateAvailable();
      setUpdateAvailable(true);
    }
  });
  useEffect(() => {
    check();
    const timer = setTimeout(() => setOverride(true), maxSyncWait);
    return () => clearTimeout(timer);
  }, []);

  const isInstalling = useRef(false);
  const install = useEffectEvent(async () => {
    const plugin = getCodeUpdate();
    if (!plugin || isInstalling.current) return;
    isInstalling.current = true;
    const restarts = await installCodeUpdate(plugin, (state) => props.onCodePushStateChange(state));
    isInstalling.current = false;
    // An update that failed is not tried again in this run: it would restart the app in the middle of its use.
    setUpdateAvailable(false);
    if (!restarts) props.onFinishUpdate();
  });
  const mayInstall = props.syncReady || override || props.shouldNotWaitForSyncReady;
  useEffect(() => {
    if (updateAvailable && mayInstall) install();
  }, [updateAvailable, mayInstall]);

  return (
    <div className="appupdatemgr">
      {children}
      {updateAvailable && !forceIgnoreUpdate && isOffered && (
        <UpdatePopover onIgnore={() => setForceIgnoreUpdate(true)} onApply={onPopupUpdateClick} />
      )}
    </div>
  );
}
