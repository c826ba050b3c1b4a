import { useEffect, useReducer } from 'react';
import {
  getItemTemplatePart,
  hasAsyncItemTemplatePart,
  loadAsyncItemTemplatePart,
} from './itemTemplateParts.ts';
import type { ItemTemplateProps } from './itemTypes.ts';

/** Renders an item-template part by name. Renders nothing until its module has loaded. */
export function RegisteredPart({ name, inputs }: { name: string; inputs: ItemTemplateProps }) {
  const [, forceUpdate] = useReducer((count: number) => count + 1, 0);
  // Read during the render: the module may arrive before the effect runs, which must then still re-render.
  const isPending = hasAsyncItemTemplatePart(name);
  useEffect(() => {
    if (!isPending) return undefined;
    let isCancelled = false;
    loadAsyncItemTemplatePart(name).then((isLoaded) => isLoaded && !isCancelled && forceUpdate());
    return () => {
      isCancelled = true;
    };
  });
  const Part = getItemTemplatePart(name);
  return Part ? <Part {...inputs} /> : null;
}
