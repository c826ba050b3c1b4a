import './Step.css';
import { Loader } from '#app/components/controls/Loader.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';

export const LiveMessage = ({ i18n }: { i18n: string }) => (
  <div className="livesession-step message">
    <div className="card">
      <i className="velmar-radio bloc-accent" aria-hidden="true" />
      <AppTextLabel component="p" i18n={i18n} />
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
