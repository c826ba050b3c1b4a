import type { ReactNode } from 'react';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { PageErrorBoundary, type PageErrorBoundaryProps } from '../page/PageErrorBoundary.tsx';

interface PartBoundaryProps extends Pick<PageErrorBoundaryProps, 'resetKey'> {
  /** What the part shows, for the log and the report: "item", "bloc sessionslist" … */
  name: string;
  /** The record or the template that the part shows. */
  record: { id?: unknown } | null | undefined;
  /** Rendered instead of a part that threw; nothing by default. */
  fallback?: PageErrorBoundaryProps['fallback'];
  children: ReactNode;
}

/**
 * Contains the render errors of one part of a page, such as an item of a list: an odd record costs its own card, and the
 * rest of the page stays. The part is tried again when the record changes.
 */
export function PartBoundary({
  name,
  record,
  resetKey = record,
  fallback = null,
  children,
}: PartBoundaryProps) {
  const store = useInjected('store', null);
  return (
    <PageErrorBoundary
      eventId={store?.getState().event.eventid}
      subject={`${name} ${record?.id ?? ''}`}
      resetKey={resetKey}
      fallback={fallback}
    >
      {children}
    </PageErrorBoundary>
  );
}
