/*
 * Shows an item's markup in the current language inside a shadow tree. One effect fills the host
 * element whenever the markup changes, and a second refreshes the styles of what is shown.
 */
import './HtmlDisplay.css';
import { useLayoutEffect, useRef } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { ContentProps } from './displayTypes.ts';
import { parseLiveMarkup } from './liveMarkup.ts';
import { type ShadowContent, showInShadow } from './shadowContent.ts';

/** Speakers write this markup and every attendee opens it, so nothing in it acts outside the item. */
export function HtmlDisplay({ displayBloc: { html } }: Pick<ContentProps, 'displayBloc'>) {
  const markup = useI18nResource().translateBag(html) ?? '';
  const host = useRef<HTMLDivElement>(null);
  const shown = useRef<ShadowContent>(undefined);
  useLayoutEffect(() => {
    if (!host.current) return undefined;
    shown.current = showInShadow(host.current, parseLiveMarkup(markup));
    return shown.current.disconnect;
  }, [markup]);
  // Without a dependency list this runs after every render, and after the effect above, so it
  // finds the new content.
  useLayoutEffect(() => shown.current?.updateStyles());
  return (
    <div className="step-html">
      <div ref={host} />
    </div>
  );
}
