import { useEffect, useInsertionEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';

/** The pause in typing, in milliseconds, after which a text is reported. */
const typingPause = 200;

export interface DelayedReport {
  schedule(text: string): void;
  /** Sends the pending text now, if there is one. */
  flush(): void;
  isPending(): boolean;
}

/** The reports that wait for the end of a pause in typing. */
const pendingReports = new Set<() => void>();

/** Reports all typed texts now, so that what depends on them is up to date. */
export const reportTypedTexts = (): void =>
  flushSync(() => {
    for (const flush of [...pendingReports]) flush();
  });

function createDelayedReport(send: (text: string) => void): DelayedReport {
  let pending: string | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function flush() {
    clearTimeout(timer);
    document.removeEventListener('click', flushBeforeClick, true);
    pendingReports.delete(flush);
    const text = pending;
    pending = undefined;
    if (text !== undefined) send(text);
  }

  // On iOS a tap on a button leaves the focus in the input, so no blur precedes the click.
  const flushBeforeClick = () => flushSync(flush);

  function schedule(text: string) {
    pending = text;
    pendingReports.add(flush);
    clearTimeout(timer);
    // Rendered at once: a change that came before the render would be built on the record without this text.
    timer = setTimeout(() => flushSync(flush), typingPause);
    document.addEventListener('click', flushBeforeClick, true);
  }

  return { schedule, flush, isPending: () => pending !== undefined };
}

/** Debounces the report of a typed text. A pending text is never dropped, not even on unmount. */
export function useDelayedReport(onText: (text: string) => void): DelayedReport {
  const latest = useRef(onText);
  useInsertionEffect(() => {
    latest.current = onText;
  });
  const [report] = useState(() => createDelayedReport((text) => latest.current(text)));
  useEffect(() => report.flush, [report]);
  return report;
}
