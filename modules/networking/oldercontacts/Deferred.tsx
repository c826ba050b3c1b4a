import { type ReactNode, useEffect, useState } from 'react';
import { LateContent } from '#app/components/states/LateContent.tsx';

const delay = 100;

/** Renders a list a moment after mounting, so that the page's frame and tabs show first. */
export function Deferred({ children }: { children: ReactNode }) {
  const [isDue, setDue] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setDue, delay, true);
    return () => clearTimeout(timer);
  }, []);
  return isDue ? children : <LateContent />;
}
