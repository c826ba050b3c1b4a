import type { AsyncState } from '#app/helpers/async/useAsync.ts';
import { Loader } from '../controls/Loader.tsx';
import { ErrorState } from './ErrorState.tsx';

/** Takes the place of content that `useAsync` loads: a loader, or after a failure the error with a retry button. */
export function LoadingState({ status, retry }: Pick<AsyncState<unknown>, 'status' | 'retry'>) {
  if (status === 'error') return <ErrorState onRetry={retry} />;
  return status === 'loading' ? <Loader /> : null;
}
