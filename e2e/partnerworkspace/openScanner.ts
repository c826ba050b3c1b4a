import type { Page } from 'playwright-core';
import { button } from '../browser.ts';

export type ScanWindow = Window & { decoder?: Worker };

/**
 * Opens the scanner with an empty camera stream. The texts of badges come in as the responses of its worker: decoding
 * and painting a video is what `scan.test.ts` proves, and takes long.
 */
export async function openScanner(page: Page): Promise<void> {
  await page.evaluate(() => {
    navigator.mediaDevices.getUserMedia = async () => new MediaStream();
    window.Worker = class extends Worker {
      constructor(...args: ConstructorParameters<typeof Worker>) {
        super(...args);
        (window as ScanWindow).decoder = this;
      }
    };
  });
  await button(page, 'Scan attendee').click();
  await page.waitForFunction(() => (window as ScanWindow).decoder);
}
