import { appConfig, defaultPostHeaderForJsonData } from '#app/data/requests/apiClient.ts';
import { getFrontAPIProxy } from '#app/data/requests/frontApiProxy.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { errorToText } from '#app/helpers/texts/errorToText.ts';
import { getDeviceInfos } from '#app/platform/device.ts';
import type { RequestManager } from '#app/types/requests.ts';

export { getDeviceInfos };

/** Reports caught errors to the platform. A report is sent once and is never retried or stored. */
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

/** Never rejects. */
export function trackError(
  eventId: string | null | undefined,
  error?: unknown,
  message?: string,
  location?: string,
): Promise<unknown> {
  return logOnFailure(() => trackErrorInternal(eventId, getErrorData(eventId, error, message, location)));
}

export function trackErrorInternal(
  eventId: string | null | undefined,
  report: ErrorReport,
): Promise<unknown> {
  return logOnFailure(() =>
    getFrontAPIProxy({ eventid: eventId }).post(path, JSON.stringify(report), {
      ...defaultPostHeaderForJsonData,
      // A failed error report must not sign the user out.
      keepsSignIn: true,
    }),
  );
}

/** @public Other builds call it. */
export function trackErrorRequest(requestManager: RequestManager, report: ErrorReport): Promise<unknown> {
  return logOnFailure(() => requestManager.post(path, JSON.stringify(report), defaultPostHeaderForJsonData));
}

async function logOnFailure(post: () => Promise<unknown>): Promise<unknown> {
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
  // Any value can be thrown, so strings and plain objects are reported too.
  const { name, stack, message, description, asString = String(error) } = Object(error) as ErrorLike;
  return {
    exception: { name, stack: stack || new Error().stack, message: message || description },
    asString: stack && message ? asString : (errorToText(error) ?? asString),
  };
}
