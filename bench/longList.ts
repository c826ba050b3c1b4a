import { setTimeout as delay } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { takeLongestTask, tap } from './slowPhone.ts';

/** Opening and scrolling a list page whose organiser has put all sessions on one page. */

const scrolledFrames = 160;
const pixelsPerFrame = 100;

/** Scrolls the open page down, and counts the frames that took more than 50 ms. */
const countLateFrames = (page: Page): Promise<number> =>
  page.evaluate(
    async ([frames, step]) => {
      const scroller = document.querySelector('.app-page');
      let late = 0;
      let last = await new Promise(requestAnimationFrame);
      for (let frame = 0; frame < frames; frame++) {
        scroller?.scrollBy(0, step);
        const now = await new Promise(requestAnimationFrame);
        if (now - last > 50) late++;
        last = now;
      }
      return late;
    },
    [scrolledFrames, pixelsPerFrame] as const,
  );

export interface ListFigures {
  opening: number;
  lateFrames: number;
}

/** Opens the list page behind a link of the current page, and scrolls it. */
export async function measureList(page: Page, link: string, bloc: string): Promise<ListFigures> {
  await takeLongestTask(page);
  await tap(page, link, [`${bloc} .velmar-item a`]);
  await delay(1000);
  const opening = await takeLongestTask(page);
  return { opening, lateFrames: await countLateFrames(page) };
}
