import type { CSSProperties } from 'react';

/** An inline style of custom properties: `{ rows: 3 }` sets "--rows". */
export const cssVariables = (values: Record<string, string | number | undefined>): CSSProperties =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [`--${name}`, value]));
