/*
 * Frames a whole live: it puts the theme, background, custom class and custom CSS of the
 * configuration around the current step. The steps themselves come in as children and pass through
 * a transition group. A missing configuration still renders, with the default theme's class and no
 * styles of its own.
 */
import '../../texts/register.ts';
import type { CSSProperties, ReactNode } from 'react';
import { ContainerQuery } from '#app/components/layout/ContainerQuery.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { cssUrl } from '#app/helpers/urls/urls.ts';
import type { LiveDisplayConfiguration } from '../stepDocuments.ts';
import { LiveStyle } from './LiveStyle.tsx';
import { themeClasses } from './Step.tsx';

interface LiveContainerProps {
  configuration: LiveDisplayConfiguration | null | undefined;
  className: string;
  editMode?: boolean | undefined;
  /** A `StepContentHolder`; one with another key replaces it with a transition. */
  children: ReactNode;
}

/**
 * The picture is spread last, so it wins over a `backgroundImage` within `style`. Without a
 * picture, the one in `style` is kept.
 */
function getCustomStyle({ style, backgroundImage }: LiveDisplayConfiguration): CSSProperties {
  return { ...style, ...(backgroundImage && { backgroundImage: cssUrl(backgroundImage) }) };
}

/** The root of the player and of the second screen. It fills its nearest positioned ancestor. */
export function LiveContainer({ configuration, className, editMode, children }: LiveContainerProps) {
  return (
    <ContainerQuery
      stateName="livevstate"
      className={classNames(
        'livesession-container',
        className,
        themeClasses(configuration?.defaultThemeId),
        configuration?.backgroundImage && 'withbackground',
        editMode && 'editmode',
        configuration?.customCSSClass,
      )}
      style={getCustomStyle(configuration ?? {})}
    >
      <LiveStyle css={configuration?.customCSS} />
      <TransitionGroup className="livesession-steps">{children}</TransitionGroup>
    </ContainerQuery>
  );
}
