import { readFile } from 'node:fs/promises';
import type { PlatformStore } from './store.ts';

/** Which of the app's three set-ups the configuration script starts. */
export interface SetUp {
  /** The root website, with its events below it. */
  website?: boolean;
  /** Any event, by the tiny URL in the first part of the path. */
  anyEvent?: boolean;
  /** The tiny URL of the one event that the app opens. */
  event?: string;
}

/** The start-up ids of a set-up; undefined when the platform has no such event or website. */
export function startupIds(
  platform: PlatformStore,
  { website, anyEvent, event }: SetUp,
): Record<string, string | undefined> | undefined {
  if (anyEvent) return {};
  if (website) {
    const record = platform.websites[0]?.record;
    return (
      record && {
        startupWebsiteId: record.id,
        startupCustomerId: record.customerId,
        startupTenantId: record.authTenantId,
      }
    );
  }
  const detail = (event ? platform.event(event) : platform.events[0])?.detail;
  return (
    detail && {
      startupEventId: detail.id,
      startupCustomerId: detail.customerId,
      startupTenantId: detail.tenantId,
    }
  );
}

const template = new URL('../config/sandbox.js', import.meta.url);
const indoorMap = new URL('./indoorMap.js', import.meta.url);
const startedAt = new Date().toISOString();

/** The configuration script, with this sandbox's URL, the ids of what to open, and a stand-in for the indoor map. */
export async function configurationScript(
  origin: string,
  platform: PlatformStore,
  setUp: SetUp,
): Promise<string> {
  const scripts = await Promise.all([template, indoorMap].map((file) => readFile(file, 'utf8')));
  return scripts
    .join('\n')
    .replace("'%ORIGIN%'", JSON.stringify(origin))
    .replace('%VERSION%', startedAt)
    .replace("'%STARTUP%'", JSON.stringify(startupIds(platform, setUp) ?? {}));
}
