import { Component, type ErrorInfo, type ReactNode } from 'react';
import { trackError } from '#app/data/endpoints/errorReports.ts';

interface PageErrorBoundaryProps {
  eventId?: string | null | undefined;
  /** Where the router stands; the window's own address when it isn't known. */
  location?: string | undefined;
  /** Drawn in the place of a page that has failed. */
  fallback: ReactNode;
  children?: ReactNode;
}

/** Keeps a page that fails while it draws from taking the app with it, and reports the failure. */
export class PageErrorBoundary extends Component<PageErrorBoundaryProps, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  override componentDidCatch(error: Error, { componentStack }: ErrorInfo): void {
    console.error('page error', error, componentStack);
    const { eventId, location } = this.props;
    trackError(eventId, error, '', location ?? window.location.href);
  }

  override render(): ReactNode {
    return this.state.hasError ? this.props.fallback : this.props.children;
  }
}
