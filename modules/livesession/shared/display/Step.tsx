import './Step.css';
import type { ReactNode } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import type { StepDisplay } from '../stepDocuments.ts';
import { LiveStyle } from './LiveStyle.tsx';

/** Without an id, the event's default theme applies. */
export const themeClasses = (id: string | null | undefined): string | false =>
  id !== 'none' && classNames('bloctheme', id && `bloctheme-${id}`);

interface StepFrameProps {
  className?: string | undefined;
  /** A bloc theme's id, or "none". */
  theme?: string | null | undefined;
  display?: StepDisplay | null | undefined;
  children?: ReactNode;
}

/** The themed panel that holds one step. */
export function Step({ className, theme, display, children }: StepFrameProps) {
  return (
    <div
      className={classNames(
        'livesession-step',
        className,
        themeClasses(theme),
        display?.fullsize && 'fullsize',
        display?.centerContent && 'centercontent',
        display?.noPadding && 'nopadding',
        display?.customCSSClass,
      )}
    >
      <LiveStyle css={display?.customCSS} />
      {children}
    </div>
  );
}
