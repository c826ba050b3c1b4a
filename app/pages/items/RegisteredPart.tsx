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
  useEffect(() => {
    if (!hasAsyncItemTemplatePart(name)) return undefined;
    let isCancelled = false;
    loadAsyncItemTemplatePart(name).then((isLoaded) => isLoaded && !isCancelled && forceUpdate());
    return () => {
      isCancelled = true;
    };
  });
  const Part = getItemTemplatePart(name);
  return Part ? <Part {...inputs} /> : null;
}
