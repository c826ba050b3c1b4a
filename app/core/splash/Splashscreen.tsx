import type { CSSProperties } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { appFile } from '#app/helpers/appFile.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { SplashLook } from '#app/types/config.ts';
import { DeviceSplashScreen } from './DeviceSplashScreen.tsx';
import './Splashscreen.css';

export interface SplashscreenProps {
  show?: boolean;
  dismissed?: boolean;
  /** Text key. */
  message?: string;
  /** Text key of the heading inside a phone shell. */
  tradKey?: string;
  /** Replaces the default look as a whole. */
  visualConfiguration?: SplashLook | null;
  disableLoading?: boolean;
  progress?: number;
  showRetry?: boolean;
  onRetry?(): void;
  className?: string;
}

const defaultLook: SplashLook = {
  backgroundColor: '#111111',
  color: '#FFFFFF',
  textTransform: 'uppercase',
  spinnerColor: '#FFFFFF',
};

/** What covers the app while its start-up work runs. */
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
  className,
}: SplashscreenProps) {
  const look = visualConfiguration ?? { ...defaultLook, logo: appFile('assets/images/app-logo.png') };
  const isLoading = !showRetry && !disableLoading;
  const style = {
    backgroundColor: look.backgroundColor,
    color: look.color,
    textTransform: look.textTransform,
    '--spinner-color': look.spinnerColor,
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
        {look.logo && <img src={look.logo} alt="" />}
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
          </div>
        )}
      </div>
    </div>
  );
}
