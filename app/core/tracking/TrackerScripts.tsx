import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { ContentInjection, type ContentInjectionSpec } from '#app/components/content/ContentInjection.tsx';
import type { AppState } from '#app/types/state.ts';
import { takeNewScripts } from './trackingService.ts';

/** Puts the scripts of the trackers into the page, each once. */
export function TrackerScripts() {
  const tracking = useSelector((state: AppState) => state.tracking);
  // New scripts don't take the place of those that are still loading.
  const [batches, setBatches] = useState<ContentInjectionSpec[]>([]);
  useEffect(() => {
    const scripts = takeNewScripts(tracking);
    if (scripts.length > 0) setBatches((earlier) => [...earlier, { scripts }]);
  }, [tracking]);
  // biome-ignore lint/suspicious/noArrayIndexKey: the list only grows
  return batches.map((inject, index) => <ContentInjection key={index} inject={inject} />);
}
