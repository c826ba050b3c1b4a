import { useEffect, useState } from 'react';
import { ContentInjection, type ContentInjectionSpec } from '#app/components/content/ContentInjection.tsx';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { takeNewScripts } from './trackingService.ts';

/** Puts the scripts of the trackers into the page, each once. */
export function TrackerScripts() {
  const tracking = useAppSelector((state) => state.tracking);
  // Batches are appended, so that new scripts don't replace those still loading.
  const [batches, setBatches] = useState<ContentInjectionSpec[]>([]);
  useEffect(() => {
    const scripts = takeNewScripts(tracking);
    if (scripts.length > 0) setBatches((earlier) => [...earlier, { scripts }]);
  }, [tracking]);
  // biome-ignore lint/suspicious/noArrayIndexKey: the list only grows
  return batches.map((inject, index) => <ContentInjection key={index} inject={inject} />);
}
