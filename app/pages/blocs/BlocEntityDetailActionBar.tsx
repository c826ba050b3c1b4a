import './BlocEntityDetailActionBar.css';
import { useEffect, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { Stagger, Transitions } from '#app/components/motion/animationKit.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { EntityDetailAction } from './EntityDetailContext.ts';

const entrance = { timeout: 300, appear: true, enter: Transitions.enter.fadeFromBottom };

/** The page comes first; then the buttons enter one after another. */
const patience = 160;
const delayBetween = 200;
const longestDelay = 2000;

/** What can be done with the entity of the page, at its foot. */
export function BlocEntityDetailActionBar({
  blocState,
  className,
}: BlocContentProps & { className?: string }) {
  const actions = (blocState?.actions ?? []) as EntityDetailAction[];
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

function ActionBar({ actions, className }: { actions: EntityDetailAction[]; className: string }) {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setReady(true), patience);
    return () => clearTimeout(timer);
  }, []);
  return (
    <div className={className}>
      <Stagger className="entityactions" appear delay={delayBetween} max={longestDelay} items={entrance}>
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
