/*
 * Runs each journey in WebKit and in Firefox, as a test of its own with a new browser and a new
 * folder. The journeys of one browser share a sandbox, so what one saves is still there for the
 * next, while faults are removed after each test.
 */
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, beforeAll, describe, onTestFinished, test } from 'vitest';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { onTheSecondDay } from '../day/day.ts';
import { startFirefox } from './firefox.ts';
import { journeys } from './journeys.ts';
import { createScreen } from './screen.ts';
import { startWebKit } from './webkit.ts';

describe.each([
  ['WebKit', startWebKit],
  ['Firefox', startFirefox],
])('%s', (browser, start) => {
  // One for each browser: nobody may answer or order twice.
  let sandbox: Sandbox;
  beforeAll(async () => {
    sandbox = await startSandbox({ pages: 'built', ...onTheSecondDay });
  });
  afterEach(() => sandbox.faults.splice(0));
  afterAll(() => sandbox?.close());

  test.each(Object.entries(journeys))('%s', async (name, journey) => {
    const folder = await mkdtemp(join(tmpdir(), 'browser-'));
    onTestFinished(() => rm(folder, { recursive: true, force: true, maxRetries: 5 }));
    const driver = await start(folder);
    // Such callbacks run in reverse order, so the browser has closed before its folder is deleted.
    onTestFinished(() => driver.close());
    try {
      await journey(createScreen(driver, sandbox.url, folder), sandbox);
    } catch (error) {
      // The picture must be taken here, while the browser is still open.
      await mkdir('test-results', { recursive: true });
      const picture = `test-results/${browser} ${name}.png`;
      await writeFile(picture, Buffer.from(await driver.screenshot(), 'base64'));
      console.error(`The screen is in ${picture}`);
      throw error;
    }
  });
});
