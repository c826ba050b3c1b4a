import { useEffect, useReducer } from 'react';
import {
  getItemTemplatePart,
  hasAsyncItemTemplatePart,
  loadAsyncItemTemplatePart,
} from './itemTemplateParts.ts';
import type { ItemTemplateProps } from './itemTypes.ts';

/** Draws a part by its name, and nothing until its module is there. */
export function RegisteredPart({ name, inputs }: { name: string; inputs: ItemTemplateProps }) {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (!hasAsyncItemTemplatePart(name)) return undefined;
    let isGone = false;
    loadAsyncItemTemplatePart(name).then((isThere) => isThere && !isGone && redraw());
    return () => {
      isGone = true;
    };
  });
  const Part = getItemTemplatePart(name);
  return Part ? <Part {...inputs} /> : null;
}
