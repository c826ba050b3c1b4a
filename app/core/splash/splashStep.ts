import { getLogger } from '#app/helpers/logging.ts';
import type { VisualConfiguration } from '#app/types/config.ts';
import type { AppDispatch, AppThunk, SplashService } from '#app/types/state.ts';
import { appSplashActions } from './appSplashService.ts';

/** One step of the start-up on the splash: it reports, fails with a retry, or ends. */
export interface SplashStep {
  /** Per cent. */
  progress(percent: number | null | undefined): void;
  fail(): void;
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
  // The work may end after its event was left, when the next one has its entry under the same name.
  const ifStillOurs = (action: AppThunk) =>
    dispatch((_dispatch, getState) => {
      const entry = getState().appsplash.services[serviceName];
      if (entry && entry.onRetry === service.onRetry) dispatch(action);
    });
  return {
    progress: (percent) => ifStillOurs(appSplashActions.progress(serviceName, { progress: percent ?? null })),
    fail: () =>
      ifStillOurs(
        appSplashActions.progress(serviceName, { hasError: true, message: 'sync.error', progress: null }),
      ),
    done: () => ifStillOurs(appSplashActions.unregisterService(serviceName)),
  };
}

interface SplashWork {
  /** The look of the splash, as far as it is known when the work starts. */
  getLook(): VisualConfiguration | null | undefined;
  beforeRetry(): void;
  work(step: SplashStep): Promise<void>;
}

/** Runs the work under a splash entry of its own; a failure stays on the splash with its retry, and rejects. */
export async function runSplashStep(
  dispatch: AppDispatch,
  serviceName: string,
  given: SplashWork,
): Promise<void> {
  const onRetry = () => {
    given.beforeRetry();
    runSplashStep(dispatch, serviceName, given).catch((error) =>
      getLogger('Data').error(`${serviceName} has failed again`, error),
    );
  };
  const step = startSplashStep(dispatch, serviceName, { onRetry }, given.getLook());
  try {
    await given.work(step);
    step.done();
  } catch (error) {
    step.fail();
    throw error;
  }
}
