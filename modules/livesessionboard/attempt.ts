import { getLogger } from '#app/helpers/logging.ts';

export const logger = getLogger('LiveSessionBoard');

/** Waits for a request of the organiser's, and logs its failure under `failure`. */
export async function attempt(
  request: Promise<unknown>,
  failure: string,
  onSuccess?: () => void,
): Promise<void> {
  try {
    await request;
  } catch (error) {
    logger.error(failure, error);
    return;
  }
  onSuccess?.();
}
