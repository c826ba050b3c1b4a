import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from 'react';
import './BlocAnimation.css';
import { classNames } from '#app/helpers/classNames.ts';

export interface AnimationCatalogEntry {
  title: string;
  animationName: string;
}

/**
 * The animations that an editor offers.
 *
 * @public The organisers' page editor lists it.
 */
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
  /** A name from the catalog; without one the bloc is not animated. */
  animation?: string | null | undefined;
  /** Style properties of the animation, such as its duration. */
  settings?: Record<string, unknown> | null | undefined;
  style?: CSSProperties | undefined;
  className?: string | undefined;
  children?: ReactNode;
}

/** Plays an entrance animation the first time the bloc scrolls into view. */
export function BlocAnimation({
  animation,
  settings,
  className,
  children,
  ...attributes
}: BlocAnimationProps) {
  const element = useRef<HTMLDivElement>(null);
  const isVisible = useHasBeenVisible(element, Boolean(animation));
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

function useHasBeenVisible(element: { current: HTMLElement | null }, isAnimated: boolean): boolean {
  const [seen, setSeen] = useState(false);
  const isWatching = isAnimated && !seen;
  useEffect(() => {
    const watched = element.current;
    if (!isWatching || !watched) return undefined;
    const intersection = new IntersectionObserver((entries) => {
      const isSeen = entries.some(
        ({ isIntersecting, boundingClientRect: { width, height } }) => isIntersecting && width && height,
      );
      if (isSeen) setSeen(true);
    });
    // A bloc that is empty while loading becomes visible by growing, which IntersectionObserver doesn't report.
    const size = new ResizeObserver(() => {
      intersection.unobserve(watched);
      intersection.observe(watched);
    });
    size.observe(watched);
    return () => {
      intersection.disconnect();
      size.disconnect();
    };
  }, [isWatching, element]);
  return seen;
}
