import './Step.css';
import type { ReactNode } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';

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

export const LiveFailure = ({ onRetry }: { onRetry(): unknown }) => (
  <div className="livesession-step message">
    <ErrorState onRetry={onRetry} />
  </div>
);
