/*
 * Turns a layout's settings into class names such as `align-left`, then calls itself on
 * `smartphone`, whose classes start with `onsmall-`.
 */
import type { BlocLayout } from '#app/types/templates.ts';

/** Returns the CSS classes that position a content's header and body. */
export function getLayoutClasses(layout: BlocLayout | null | undefined, prefix = ''): string[] {
  // Ends the recursion when there is no `smartphone` layout, and lets callers pass an unset one.
  if (!layout) return [];
  const { align, valign, header, content, smartphone } = layout;
  const settings = {
    align,
    valign,
    headerpos: header?.position,
    headersize: header?.size,
    headervalign: header?.valign,
    contentpos: content?.position,
    contentsize: content?.size,
    contentvalign: content?.valign,
  };
  return [
    ...Object.entries(settings).flatMap(([name, value]) => (value ? [`${prefix}${name}-${value}`] : [])),
    ...getLayoutClasses(smartphone, 'onsmall-'),
  ];
}
