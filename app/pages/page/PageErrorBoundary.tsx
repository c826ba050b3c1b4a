import { Component, type ErrorInfo, type ReactNode } from 'react';
import { trackError } from '#app/data/endpoints/errorReports.ts';

interface PageErrorBoundaryProps {
  eventId?: string | null | undefined;
  /** The router location to report. Defaults to the window's URL. */
  location?: string | undefined;
  /** Rendered instead of a page that threw. */
  fallback: ReactNode;
  /** The children are tried again when it changes. */
  resetKey?: unknown;
  /** Replaces the default log line. */
  logError?(error: Error, componentStack: ErrorInfo['componentStack']): void;
  children?: ReactNode;
}

/** Catches and reports a page's render errors, so that the rest of the app keeps working. */
export class PageErrorBoundary extends Component<PageErrorBoundaryProps, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  override componentDidCatch(error: Error, { componentStack }: ErrorInfo): void {
    const { eventId, location, logError } = this.props;
    if (logError) logError(error, componentStack);
    else console.error('page error', error, componentStack);
    trackError(eventId, error, '', location ?? window.location.href);
  }

  override componentDidUpdate({ resetKey }: PageErrorBoundaryProps): void {
    if (this.state.hasError && resetKey !== this.props.resetKey) this.setState({ hasError: false });
  }

  override render(): ReactNode {
    return this.state.hasError ? this.props.fallback : this.props.children;
  }
}
