import type { VisualConfiguration } from '#app/types/config.ts';
import type { AppDispatch, SplashService } from '#app/types/state.ts';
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
  let isDone = false;
  return {
    progress: (percent) => {
      // Work that goes on behind the open app must not bring the entry back.
      if (!isDone) dispatch(appSplashActions.progress(serviceName, { progress: percent ?? null }));
    },
    fail: () =>
      dispatch(
        appSplashActions.progress(serviceName, { hasError: true, message: 'sync.error', progress: null }),
      ),
    done: () => {
      isDone = true;
      dispatch(appSplashActions.unregisterService(serviceName));
    },
  };
}

/** Runs the work under a splash entry of its own; a failure stays on the splash with its retry, and rejects. */
export async function runSplashStep<T>(
  dispatch: AppDispatch,
  serviceName: string,
  service: SplashService,
  visualconf: VisualConfiguration | null | undefined,
  work: (step: SplashStep) => Promise<T>,
): Promise<T> {
  const step = startSplashStep(dispatch, serviceName, service, visualconf);
  try {
    const result = await work(step);
    step.done();
    return result;
  } catch (error) {
    step.fail();
    throw error;
  }
}
