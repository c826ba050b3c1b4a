import type { Page } from 'playwright-core';
import { guid } from '#sandbox/demo/random.ts';
import { type Journey, type phone, signIn, waitForApp } from '../browser.ts';

/** The exhibitor whose workspace the demo fills. */
export const standId = guid('exhibitor:Seconde Poutre');

/** Opens a page of that workspace as Noé, its administrator, on a new device. */
export async function openWorkspace(
  journey: Journey,
  subPath: string,
  viewport: typeof phone,
): Promise<Page> {
  const page = await journey.open('/en', { viewport });
  await signIn(page, 'Noé');
  await page.goto(`${journey.sandbox.url}/en/partner-workspace/${standId}/${subPath}`);
  await waitForApp(page);
  return page;
}
