import type { AppSplashState } from '#app/types/state.ts';

export interface SplashSummary {
  /** Mean of the entries that know theirs; 0 when none does. */
  progress: number;
  hasError: boolean;
  showRetry: boolean;
  /** Text key of the first failure that can be retried. */
  message: string;
}

/** What the registered start-up work amounts to on the screen. */
export function summariseSplash({ services }: AppSplashState): SplashSummary {
  const entries = Object.values(services);
  const known = entries.flatMap(({ progress }) => progress ?? []);
  const retryable = entries.filter((entry) => entry.hasError && entry.onRetry);
  return {
    progress: known.length ? known.reduce((sum, progress) => sum + progress, 0) / known.length : 0,
    hasError: entries.some((entry) => entry.hasError),
    showRetry: retryable.length > 0,
    message: retryable.find((entry) => entry.message)?.message ?? '',
  };
}

export function retryFailed({ services }: AppSplashState): void {
  for (const entry of Object.values(services)) {
    if (entry.hasError) {
      entry.onRetry?.();
    }
  }
}
