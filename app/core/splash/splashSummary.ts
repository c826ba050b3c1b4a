import type { AppSplashState, SplashService } from '#app/types/state.ts';

export interface SplashSummary {
  /** Mean of the entries that know theirs; 0 when none does. */
  progress: number;
  hasError: boolean;
  showRetry: boolean;
  /** Text key of the first failure that can be retried. */
  message: string;
  /** The same, else that of any work that names what it does. */
  tradKey: string;
}

/** What the registered start-up work amounts to on the screen. */
export function summariseSplash({ services }: AppSplashState): SplashSummary {
  const entries = Object.values(services);
  const known = entries.flatMap(({ progress }) => progress ?? []);
  const retryable = entries.filter((entry) => entry.hasError && entry.onRetry);
  const firstMessage = (among: SplashService[]) => among.find((entry) => entry.message)?.message ?? '';
  const message = firstMessage(retryable);
  return {
    progress: known.length ? known.reduce((sum, progress) => sum + progress, 0) / known.length : 0,
    hasError: entries.some((entry) => entry.hasError),
    showRetry: retryable.length > 0,
    message,
    tradKey: message || firstMessage(entries),
  };
}

export function retryFailed({ services }: AppSplashState): void {
  console.log('retry');
  for (const entry of Object.values(services)) {
    if (entry.hasError) {
      entry.onRetry?.();
    }
  }
}
