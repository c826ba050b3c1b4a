import { getLogger } from '#app/helpers/logging.ts';
import { oidcmgr } from '#app/signin/oidcmgr.ts';
import type { VisualConfiguration } from '#app/types/config.ts';
import type { AppDispatch, AppThunk, SplashService } from '#app/types/state.ts';
import { appSplashActions } from './appSplashService.ts';

/** A start-up step shown on the splash: it reports progress, fails with a retry, or completes. */
export interface SplashStep {
  /** Per cent. */
  progress(percent: number | null | undefined): void;
  /** Takes the text key of the message. */
  fail(message?: string): void;
  done(): void;
}

export function startSplashStep(
  dispatch: AppDispatch,
  serviceName: string,
  service: SplashService,
  visualconf?: VisualConfiguration | null,
): SplashStep {
  dispatch(
    appSplashActions.registerService(
      serviceName,
      { hasError: false, progress: null, ...service },
      visualconf ?? null,
    ),
  );
  // The work may finish after its event was left, when the next event has an entry of the same name.
  const dispatchIfCurrent = (action: AppThunk) =>
    dispatch((_dispatch, getState) => {
      const entry = getState().appsplash.services[serviceName];
      if (entry && entry.onRetry === service.onRetry) dispatch(action);
    });
  return {
    progress: (percent) =>
      dispatchIfCurrent(appSplashActions.progress(serviceName, { progress: percent ?? null })),
    // Until a sign-out has ended, there is no token to load data with.
    fail: (message = oidcmgr.hasOpenSignOut ? 'logout.unfinished' : 'sync.error') =>
      dispatchIfCurrent(appSplashActions.progress(serviceName, { hasError: true, message, progress: null })),
    done: () => dispatchIfCurrent(appSplashActions.unregisterService(serviceName)),
  };
}

interface SplashWork {
  /** The splash's theme, as far as it is known when the work starts. */
  getTheme(): VisualConfiguration | null | undefined;
  beforeRetry(): void;
  work(step: SplashStep): Promise<void>;
}

/** Runs the work under a splash entry of its own; a failure stays on the splash with its retry, and rejects. */
export async function runSplashStep(
  dispatch: AppDispatch,
  serviceName: string,
  task: SplashWork,
): Promise<void> {
  const onRetry = () => {
    oidcmgr.endLiveSessions();
    task.beforeRetry();
    runSplashStep(dispatch, serviceName, task).catch((error) =>
      getLogger('Data').error(`${serviceName} has failed again`, error),
    );
  };
  const step = startSplashStep(dispatch, serviceName, { onRetry }, task.getTheme());
  try {
    await task.work(step);
    step.done();
  } catch (error) {
    step.fail(error instanceof Response && error.status === 404 ? 'sync.notfound' : undefined);
    throw error;
  }
}
