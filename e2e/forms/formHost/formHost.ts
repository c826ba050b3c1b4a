/** A build of the app with one more bloc, which hosts a form by itself. None of this is in the shipped app. */
import { execFile } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll } from 'vitest';
import { type Journey, startJourney } from '../../browser.ts';
import { addFormPage } from './formPage.ts';

export function startFormJourney(): Journey {
  const buildFolder = mkdtempSync(join(tmpdir(), 'formhost-'));
  const journey = startJourney({ buildFolder });
  beforeAll(async () => {
    addFormPage(journey.sandbox);
    const build = ['vite', 'build', '--config', 'e2e/forms/formHost/vite.config.ts', '--outDir', buildFolder];
    await promisify(execFile)('npx', build, { env: { ...process.env, NODE_ENV: 'production' } });
  }, 180_000);
  afterAll(() => rmSync(buildFolder, { recursive: true }));
  return journey;
}

/** Waits until the form is validated, and returns what it handed over. */
export async function sentValues(
  page: Page,
): Promise<Record<'entity' | 'patch' | 'computed', Record<string, unknown>>> {
  return JSON.parse((await page.locator('#sent').textContent()) ?? '');
}
