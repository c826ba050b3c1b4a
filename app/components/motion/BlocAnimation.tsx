import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from 'react';
import './BlocAnimation.css';
import { classNames } from '#app/helpers/classNames.ts';

export interface AnimationCatalogEntry {
  title: string;
  animationName: string;
}

/** The animations that an editor offers. */
export const animationsCatalog: AnimationCatalogEntry[] = [
  { title: 'animation.expand', animationName: 'expand' },
  { title: 'animation.scale.left', animationName: 'scale-left' },
  { title: 'animation.expand.reverse', animationName: 'expand-reverse' },
  { title: 'animation.bumpyslide', animationName: 'coming' },
  { title: 'animation.bounce.top', animationName: 'bounce-top' },
  { title: 'animation.slide-in', animationName: 'slide-in' },
];

export interface BlocAnimationProps {
  id?: string | undefined;
  /** A name of the catalog; none draws the bloc plainly. */
  animation?: string | null | undefined;
  /** Style properties of the animation, such as its duration. */
  settings?: Record<string, unknown> | null | undefined;
  style?: CSSProperties | undefined;
  className?: string | undefined;
  children?: ReactNode;
}

/** Plays an entrance when the bloc is first seen, once. */
export function BlocAnimation({
  animation,
  settings,
  className,
  children,
  ...attributes
}: BlocAnimationProps) {
  const element = useRef<HTMLDivElement>(null);
  const isVisible = useFirstSight(element, Boolean(animation));
  if (!animation) {
    return (
      <div {...attributes} className={className}>
        {children}
      </div>
    );
  }
  const rules = Object.entries(settings ?? {}).map(([name, value]) => `${name} : ${value}`);
  return (
    <div
      {...attributes}
      ref={element}
      className={classNames(className, 'bloc-animation', `animation-${animation}`, isVisible && 'visible')}
    >
      {children}
      {rules.length > 0 && <style>{`#${attributes.id} { ${rules.join(';')} }`}</style>}
    </div>
  );
}

function useFirstSight(element: { current: HTMLElement | null }, isAnimated: boolean): boolean {
  const [seen, setSeen] = useState(false);
  const isWatching = isAnimated && !seen;
  useEffect(() => {
    const watched = element.current;
    if (!isWatching || !watched) return undefined;
    const sight = new IntersectionObserver((entries) => {
      const isSeen = entries.some(
        ({ isIntersecting, boundingClientRect: { width, height } }) => isIntersecting && width && height,
      );
      if (isSeen) setSeen(true);
    });
    // A bloc that is empty while its data loads comes into view by growing, which the first one doesn't tell.
    const size = new ResizeObserver(() => {
      sight.unobserve(watched);
      sight.observe(watched);
    });
    size.observe(watched);
    return () => {
      sight.disconnect();
      size.disconnect();
    };
  }, [isWatching, element]);
  return seen;
}
