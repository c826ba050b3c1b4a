import type { ReactNode } from 'react';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { PageErrorBoundary } from '#app/pages/page/PageErrorBoundary.tsx';

/** Leaves out a header, menu or footer whose template fails to render, until a sync brings another template. */
export function ShellBoundary({ template, children }: { template: unknown; children: ReactNode }) {
  const eventId = useAppSelector(({ event }) => event.eventid);
  return (
    <PageErrorBoundary eventId={eventId} resetKey={template} fallback={null}>
      {children}
    </PageErrorBoundary>
  );
}
