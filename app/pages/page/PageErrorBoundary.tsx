import { Component, type ErrorInfo, type ReactNode } from 'react';
import { sendErrorReport } from '#app/data/endpoints/sendErrorReport.ts';
import { getLogger } from '#app/helpers/logging.ts';

export interface PageErrorBoundaryProps {
  eventId?: string | null | undefined;
  /** The router location to report. Defaults to the window's URL. */
  location?: string | undefined;
  /** Rendered instead of the children if they threw. A function gets a callback that tries them again. */
  fallback: ReactNode | ((retry: () => void) => ReactNode);
  /** The children are tried again when it changes. */
  resetKey?: unknown;
  /** Names the part of a page that the children are, with its record's id. A whole page needs none. */
  subject?: string;
  /** Replaces the default log line. */
  logError?(error: Error, componentStack: ErrorInfo['componentStack']): void;
  children?: ReactNode;
}

/** The messages of the errors already reported for a part: one fault can hit every record of a list. */
const reportedForParts = new Set<string>();

/** Catches and reports the render errors of a page or a part of it, so that the rest of the app keeps working. */
export class PageErrorBoundary extends Component<PageErrorBoundaryProps, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  override componentDidCatch(error: Error, { componentStack }: ErrorInfo): void {
    const { eventId, location, subject, logError } = this.props;
    if (logError) logError(error, componentStack);
    else if (subject) getLogger('Rendering').error(`cannot render ${subject}`, error, componentStack);
    else console.error('page error', error, componentStack);
    if (subject && reportedForParts.has(error.message)) return;
    if (subject) reportedForParts.add(error.message);
    sendErrorReport(eventId, error, subject ?? '', location ?? window.location.href);
  }

  override componentDidUpdate({ resetKey }: PageErrorBoundaryProps): void {
    if (this.state.hasError && resetKey !== this.props.resetKey) this.retry();
  }

  retry = () => this.setState({ hasError: false });

  override render(): ReactNode {
    const { fallback, children } = this.props;
    if (!this.state.hasError) return children;
    return typeof fallback === 'function' ? fallback(this.retry) : fallback;
  }
}
