import { appConfig, defaultPostHeaderForJsonData } from '#app/data/requests/apiClient.ts';
import { getFrontAPIProxy } from '#app/data/requests/frontApiProxy.ts';
import { errorToText } from '#app/helpers/errorToText.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { getDeviceInfos } from '#app/platform/device.ts';
import type { RequestManager } from '#app/types/requests.ts';

export { getDeviceInfos };

/** Tells the platform about errors that the app has caught. Reports are sent once and never kept. */
export interface ErrorReport {
  level: 4;
  eventId?: string | null;
  device: ReturnType<typeof getDeviceInfos>;
  version?: string;
  location: string;
  /** JSON text of the error's details. */
  message: string;
}

const path = 'track/exception';

/** Never fails. */
export function trackError(
  eventId: string | null | undefined,
  error?: unknown,
  message?: string,
  location?: string,
): Promise<unknown> {
  return quietly(() => trackErrorInternal(eventId, getErrorData(eventId, error, message, location)));
}

export function trackErrorInternal(
  eventId: string | null | undefined,
  report: ErrorReport,
): Promise<unknown> {
  return quietly(() =>
    getFrontAPIProxy({ eventid: eventId }).post(path, JSON.stringify(report), {
      ...defaultPostHeaderForJsonData,
      // An error of the app mustn't cost people their sign-in as well.
      keepsSignIn: true,
    }),
  );
}

export function trackErrorRequest(requestManager: RequestManager, report: ErrorReport): Promise<unknown> {
  return quietly(() => requestManager.post(path, JSON.stringify(report), defaultPostHeaderForJsonData));
}

async function quietly(post: () => Promise<unknown>): Promise<unknown> {
  try {
    return await post();
  } catch (error) {
    getLogger('API').warn('cannot send exception tracking', error);
    return undefined;
  }
}

export function getErrorData(
  eventId: string | null | undefined,
  error?: unknown,
  message?: string,
  location = window.location.href,
): ErrorReport {
  const detail = { now: String(new Date()), message, ...describe(error) };
  return {
    level: 4,
    eventId,
    device: getDeviceInfos(),
    version: appConfig().version,
    location,
    message: JSON.stringify(detail),
  };
}

interface ErrorLike {
  name?: string;
  stack?: string;
  message?: string;
  description?: string;
  asString?: string;
}

function describe(error: unknown) {
  if (!error) return { exception: null };
  // Anything can be thrown: texts and plain records are reported too.
  const { name, stack, message, description, asString = String(error) } = Object(error) as ErrorLike;
  return {
    exception: { name, stack: stack || new Error().stack, message: message || description },
    asString: stack && message ? asString : (errorToText(error) ?? asString),
  };
}
