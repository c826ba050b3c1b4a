import { getLogger } from '#app/helpers/logging.ts';
import type { AppSplashState, SplashService } from '#app/types/state.ts';

export interface SplashSummary {
  /** Mean of the entries that report progress; 0 when none does. */
  progress: number;
  hasError: boolean;
  showRetry: boolean;
  /** Text key of the first failure that can be retried. */
  message: string;
  /** `message`, or else the first message of any entry. */
  tradKey: string;
}

/** Combines the registered entries into what the splash displays. */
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
  getLogger('UI').info('retry');
  for (const entry of Object.values(services)) {
    if (entry.hasError) {
      entry.onRetry?.();
    }
  }
}
