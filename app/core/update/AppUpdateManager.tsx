import { type MouseEvent, type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StandAloneAppLabel } from '#app/components/labels/StandAloneAppLabel.tsx';
import { appFile } from '#app/helpers/appFile.ts';
import { getCodeUpdate } from '#app/platform/codeUpdate.ts';
import { isInShell, shellPlatform } from '#app/platform/shell.ts';
import {
  checkForCodeUpdate,
  installCodeUpdate,
  isOtherVersionPublished,
  type UpdateState,
} from './codeUpdate.ts';
import { updateTexts } from './updateTexts.ts';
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

function UpdatePopover({ onIgnore, onApply }: { onIgnore(): void; onApply: (() => void) | undefined }) {
  const apply = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    onApply?.();
  };
  return (
    <div className="appupdatepopover" role="dialog" aria-labelledby="appupdate-title">
      <header>
        <img src={appFile('assets/images/app-logo.png')} alt="velmar" />
      </header>
      <section>
        <StandAloneAppLabel
          component="h2"
          id="appupdate-title"
          i18n="update.available"
          resources={updateTexts}
        />
        <StandAloneAppLabel component="p" i18n="update.available.desc" resources={updateTexts} />
      </section>
      <footer>
        <button type="button" className="lightbtn" onClick={onIgnore}>
          <StandAloneAppLabel i18n="update.ignore" resources={updateTexts} />
        </button>
        <button type="button" onClick={apply}>
          <StandAloneAppLabel i18n="update.apply" resources={updateTexts} />
        </button>
      </footer>
    </div>
  );
}
