/*
 * Draws the splash from what the shell's page holds in `window.velmar` and from built-in texts, so
 * it works before any event data or store content has arrived. The language is settled first, then
 * the texts for it, then the colours, each with a fallback. Below the logo and heading comes
 * either the failure with its buttons, or the progress bar and loader.
 */
import type { CSSProperties } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { StandAloneAppLabel } from '#app/components/labels/StandAloneAppLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { appFile } from '#app/helpers/urls/appFile.ts';
import { splashLanguage, splashTexts, splashTextsFor } from './splashTexts.ts';
import './Splashscreen.css';

export interface DeviceSplashScreenProps {
  show?: boolean;
  /**
   * Per cent. At 0 no bar is drawn, and a fraction is rounded up: 33.3 gives a width of 34%.
   */
  progress?: number;
  /**
   * Replaces the progress bar and the loader by the failure text and its buttons.
   */
  showRetry?: boolean;
  onRetry?(): void;
  onLeave?: (() => void) | undefined;
  className?: string;
  /** Text key of the heading; a key missing from `splashTexts` shows none. */
  tradKey?: string;
}

/** The splash inside the phone shell: it looks like the native one and needs nothing of the event. */
export function DeviceSplashScreen({
  show,
  progress = 0,
  showRetry,
  onRetry,
  onLeave,
  className,
  tradKey,
}: DeviceSplashScreenProps) {
  const visualconf = window.velmar?.visualconf;
  const language = splashLanguage(visualconf?.global?.preferredLanguage, navigator.languages?.[0]);
  // Holds the chosen language alone, which is also the one that `label` asks for, so the labels
  // need no resources from a context.
  const resources = { [language]: splashTextsFor(language, visualconf?.config?.splashscreen?.trads) };
  const label = (key: string, component: 'h2' | 'p' | 'span') => (
    <StandAloneAppLabel
      i18n={key}
      resources={resources}
      lng={language}
      component={component}
      className={component === 'h2' ? 'message' : undefined}
    />
  );
  // Each colour falls back by itself, so a build that sets only the background keeps white text
  // and a white spinner.
  const style = {
    backgroundColor: visualconf?.splashscreen?.backgroundColor ?? 'black',
    color: visualconf?.splashscreen?.color ?? 'white',
    '--spinner-color': visualconf?.config?.spinnerColor ?? 'white',
  } as CSSProperties;
  return (
    <div
      className={classNames('datasplashscreen splash', className, show ? 'shown' : 'hidden')}
      style={style}
      aria-hidden={!show}
    >
      <img src={appFile('assets/images/app-logo.png')} alt="" />
      {tradKey && Object.hasOwn(splashTexts.en ?? {}, tradKey) && label(tradKey, 'h2')}
      {showRetry ? (
        <div className="remark" role="alert">
          {label('enotfound', 'p')}
          <button type="button" onClick={onRetry}>
            {label('retry', 'span')}
          </button>
          {onLeave && (
            <button type="button" onClick={onLeave}>
              {label('gohome', 'span')}
            </button>
          )}
        </div>
      ) : (
        <>
          {progress > 0 && (
            <div className="progress">
              <div className="progresscursor" style={{ width: `${Math.ceil(progress)}%` }} />
            </div>
          )}
          <Loader className="big" />
        </>
      )}
    </div>
  );
}
