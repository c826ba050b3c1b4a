/*
 * Shows the buttons that an entity's detail has put in the bloc state, and nothing while there are
 * none. The outer component reads the state and builds the theme class, and the inner one delays
 * the buttons and animates them in.
 */
import './BlocEntityDetailActionBar.css';
import { useEffect, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { Stagger, Transitions } from '#app/components/motion/animationKit.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { EntityDetailAction, EntityDetailProps } from './EntityDetailContext.ts';

const entrance = { timeout: 300, appear: true, enter: Transitions.enter.fadeFromBottom };

/** In milliseconds. The page renders first, then the buttons animate in one by one. */
const initialDelay = 160;
const staggerDelay = 200;
/**
 * Equals ten steps of `staggerDelay`.
 */
const maxStaggerDelay = 2000;

/** The bar of entity actions in the page footer. */
export function BlocEntityDetailActionBar({ blocState, className }: EntityDetailProps) {
  const actions = blocState?.actions ?? [];
  return actions.length > 0 ? (
    <ActionBar
      actions={actions}
      className={classNames(
        'dynamic-bloc-entitydetail-footer bloctheme',
        blocState?.footerTheme ? `bloctheme-${blocState.footerTheme}` : undefined,
        className,
      )}
    />
  ) : null;
}

/**
 * Mounted only while there are actions, so the initial delay counts from the moment the first ones
 * arrive. If the list empties and fills again, a new mount starts the delay over.
 */
function ActionBar({ actions, className }: { actions: EntityDetailAction[]; className: string }) {
  const [isReady, setReady] = useState(false);
  // Runs once per mount, so a later change of `actions` shows without a new delay. The cleanup
  // cancels the timer if the bar unmounts within the first 160 ms.
  useEffect(() => {
    const timer = setTimeout(() => setReady(true), initialDelay);
    return () => clearTimeout(timer);
  }, []);
  return (
    <div className={className}>
      <Stagger className="entityactions" appear delay={staggerDelay} max={maxStaggerDelay} items={entrance}>
        {isReady &&
          actions.map(({ key, icon, label, callback }) => (
            <button key={key} type="button" className="plainbtn" onClick={callback}>
              {icon && <i className={icon} />} <AppTextLabel i18n={label} className="label" />
            </button>
          ))}
      </Stagger>
    </div>
  );
}
