/*
 * Renders a div, measures it and hands the width and height to a render function.
 */
import type { CSSProperties, ReactNode } from 'react';
import { useElementSize } from './useElementSize.ts';

export interface AutoSizeProps {
  className?: string | undefined;
  style?: CSSProperties | undefined;
  children(width: number, height: number): ReactNode;
}

/** Calls `children` with the element's measured size. */
export function AutoSize({ className, style, children }: AutoSizeProps) {
  const [element, size] = useElementSize<HTMLDivElement>();
  // The div comes first and stays empty until it has been measured, so `children` is not called
  // without a size.
  return (
    <div ref={element} className={className} style={style}>
      {size && children(size.width, size.height)}
    </div>
  );
}
