import type { Page } from 'playwright-core';
import { showcaseExhibitorId } from '#sandbox/demo/templates/workspace.ts';
import { type Journey, type phone, signIn, waitForApp } from '../browser.ts';

/** Opens a page of the demo's filled workspace as Noé, its administrator, on a new device. */
export async function openWorkspace(
  journey: Journey,
  subPath: string,
  viewport: typeof phone,
): Promise<Page> {
  const page = await journey.open('/en', { viewport });
  await signIn(page, 'Noé');
  await page.goto(`${journey.sandbox.url}/en/partner-workspace/${showcaseExhibitorId}/${subPath}`);
  await waitForApp(page);
  return page;
}
