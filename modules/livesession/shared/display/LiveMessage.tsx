/*
 * Provides the panels that stand where a step would be: a message, a loader and a failure. They
 * reuse the step's class names, so the step style sheet applies to them as well.
 */
import './Step.css';
import '../../texts/register.ts';
import type { ReactNode } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { HomeLink } from '#app/pages/links/HomeLink.tsx';

interface LiveMessageProps {
  i18n: string;
  action?: ReactNode;
}

export const LiveMessage = ({ i18n, action }: LiveMessageProps) => (
  <div className="livesession-step message">
    <div className="card">
      <i className="velmar-radio bloc-accent" aria-hidden="true" />
      <AppTextLabel component="p" i18n={i18n} />
      {action}
    </div>
  </div>
);

export const LiveLoader = () => (
  <div className="livesession-step message loading">
    <Loader />
  </div>
);

/** Takes the place of a live that cannot be loaded. */
export function LiveFailure({ failure, onRetry }: { failure: unknown; onRetry(): unknown }) {
  // Trying again is not offered for a live that doesn't exist, only the way home. Any other
  // failure, such as a status of 500 or an error that is no `Response`, gets the retry below.
  if (failure instanceof Response && failure.status === 404)
    return <LiveMessage i18n="livesession.notfound" action={<HomeLink />} />;
  return (
    <div className="livesession-step message">
      <ErrorState onRetry={onRetry} />
    </div>
  );
}
