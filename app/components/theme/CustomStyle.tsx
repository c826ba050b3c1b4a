import { createContext, useContext } from 'react';
import { scopedCss } from './scopedCss.ts';

/** A selector. The sheets below it apply only to the matching elements and what they hold. */
export const CustomStyleScope = createContext<string | null>(null);

/** A style sheet that applies while the component is mounted. */
export function CustomStyle({ style }: { style?: string | null | undefined }) {
  const scope = useContext(CustomStyleScope);
  if (!style) return null;
  return <style>{scope ? scopedCss(style, scope) : style}</style>;
}
