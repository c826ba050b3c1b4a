/*
 * Chooses between two renderings of the same splash state: inside a phone shell the props go to
 * `DeviceSplashScreen`, elsewhere to the themed web version. The web version shows `message` and
 * takes its colours and logo from `visualConfiguration`; the shell's version has no use for these
 * and shows `tradKey`. Both stay mounted when hidden, and switch by class name and `aria-hidden`.
 */
import type { CSSProperties } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { appFile } from '#app/helpers/urls/appFile.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { SplashTheme } from '#app/types/config.ts';
import { DeviceSplashScreen } from './DeviceSplashScreen.tsx';
import './Splashscreen.css';

export interface SplashscreenProps {
  show?: boolean;
  /**
   * Set some time after `show` has turned false, so that the fade-out can finish before the
   * `dismissed` class applies.
   */
  dismissed?: boolean;
  /** Text key. */
  message?: string;
  /** Text key of the heading inside a phone shell. */
  tradKey?: string;
  /** Replaces the default theme entirely. */
  visualConfiguration?: SplashTheme | null;
  /**
   * Hides the loader and the bar on the web, also for a failure that offers no retry.
   */
  disableLoading?: boolean;
  /**
   * Per cent, used as the bar's width.
   */
  progress?: number;
  /**
   * Turns the content into an alert with a retry button, and hides the loader whatever
   * `disableLoading` says.
   */
  showRetry?: boolean;
  onRetry?(): void;
  /** Adds a way back from an event that cannot be opened. */
  onLeave?: (() => void) | undefined;
  className?: string;
}

/**
 * Has no logo of its own: the app's logo is added on rendering, and only when this theme is used.
 */
const defaultTheme: SplashTheme = {
  backgroundColor: '#111111',
  color: '#FFFFFF',
  textTransform: 'uppercase',
  spinnerColor: '#FFFFFF',
};

/** Covers the app while start-up work runs. */
export function Splashscreen(props: SplashscreenProps) {
  return isInShell() ? <DeviceSplashScreen {...props} /> : <WebSplashscreen {...props} />;
}

function WebSplashscreen({
  show,
  dismissed,
  message = '',
  visualConfiguration,
  disableLoading,
  progress = 0,
  showRetry,
  onRetry,
  onLeave,
  className,
}: SplashscreenProps) {
  // The themes aren't merged, so a given theme without a logo shows no image rather than the app's
  // logo.
  const theme = visualConfiguration ?? { ...defaultTheme, logo: appFile('assets/images/app-logo.png') };
  const isLoading = !showRetry && !disableLoading;
  const style = {
    backgroundColor: theme.backgroundColor,
    color: theme.color,
    textTransform: theme.textTransform,
    '--spinner-color': theme.spinnerColor,
  } as CSSProperties;
  return (
    <div
      className={classNames('splash', className, show ? 'shown' : 'hidden', dismissed && 'dismissed')}
      style={style}
      aria-hidden={!show}
    >
      <div
        className={classNames('splashcontent', showRetry && 'error')}
        role={showRetry ? 'alert' : 'status'}
      >
        {theme.logo && <img src={theme.logo} alt="" />}
        <AppTextLabel component="h2" className="message" i18n={message} defaultText={message} />
        {isLoading && <Loader className="big" />}
        <div className="progress">
          {isLoading && <div className="progresscursor" style={{ width: `${progress}%` }} />}
        </div>
        {showRetry && (
          <div className="actions">
            {/* The same in every language: the texts may be what failed to load. */}
            <button type="button" onClick={onRetry}>
              Réessayer
            </button>
            {onLeave && (
              <button type="button" onClick={onLeave}>
                <AppTextLabel i18n="page.gohome" />
              </button>
            )}
          </div>
        )}
      </div>
    </div>
  );
}
