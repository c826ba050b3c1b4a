import './stepTransitions.css';
import { type ReactNode, useState } from 'react';
import { Presence, useTransition } from '#app/components/motion/useTransition.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { PartBoundary } from '#app/pages/frame/PartBoundary.tsx';
import type { StepTransition } from '../stepDocuments.ts';
import { cssVariables } from './cssVariables.ts';
import { followBackground } from './followBackground.ts';
import { getTransitionNames } from './stepTransitions.ts';

interface StepContentHolderProps {
  transition?: StepTransition | null | undefined;
  children?: ReactNode;
}

/**
 * One keyed child of a `LiveContainer`. While it leaves, the transition group keeps rendering its last element, so
 * it neither changes nor takes input. A step that cannot be rendered stays empty, and the next one is shown as usual.
 */
export function StepContentHolder({ transition, children }: StepContentHolderProps) {
  const [names] = useState(() => getTransitionNames(transition));
  const { phase, moving, appearing } = useTransition({ appear: true, timeout: names.timeout });
  if (phase === 'exited') return null;
  const isLeaving = phase === 'exiting';
  const name = phase !== 'entered' && names[isLeaving ? 'exit' : appearing ? 'appear' : 'enter'];
  return (
    <div
      ref={followBackground}
      className={classNames('livesession-stepholder', name, name && moving && `${name}-active`)}
      style={cssVariables({ 'step-duration': `${names.timeout[isLeaving ? 'exit' : 'enter']}ms` })}
      inert={isLeaving}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: a long step without controls must scroll by keyboard
      tabIndex={0}
    >
      <Presence value={null}>
        {/* Each state of the live renders new children, which are tried again. */}
        <PartBoundary name="live step" record={null} resetKey={children}>
          {children}
        </PartBoundary>
      </Presence>
    </div>
  );
}
