/*
 * Checks the carousel on the home page and the accessibility of the pages behind its items. Slides
 * are judged by their position on screen: wholeSlides returns the titles that are fully in view,
 * and the carousel test compares that list before and after each move. As movement is switched on,
 * results are polled until they settle.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { seriousA11yViolations } from './accessibility.ts';
import { desktop, phone, startJourney } from './browser.ts';

const journey = startJourney({ motion: true });

const wholeSlides = (page: Page) =>
  page.locator('.carousel-row').evaluate((row) => {
    const { left, right } = row.getBoundingClientRect();
    // The 8 pixels allow for rounding and small overhangs: in a row from 0 to 1000, a slide from
    // -8 to 300 counts as whole, and one that ends at 1009 does not.
    const isWhole = (box: DOMRect) => box.left >= left - 8 && box.right <= right + 8;
    return [...row.querySelectorAll('.carouselitem')]
      .filter((slide) => isWhole(slide.getBoundingClientRect()))
      .map((slide) => slide.querySelector('h3')?.textContent ?? '');
  });

test('a carousel moves by its arrows, and shows the slide that the keyboard has reached', async () => {
  const page = await journey.open('/', { viewport: desktop });
  const slides = page.locator('.carousel-track a');
  await slides.first().scrollIntoViewIfNeeded();
  const first = await wholeSlides(page);
  expect(first.length).toBeGreaterThan(2);
  await page.getByRole('button', { name: 'Next', exact: true }).click();
  // The first title must leave the view; Back then has to restore exactly the same list.
  await expect.poll(() => wholeSlides(page)).not.toContain(first[0]);
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect.poll(() => wholeSlides(page)).toEqual(first);

  // The focus is put on the last whole slide, so Tab goes to the one after it. The check that its
  // title was not in view beforehand keeps the final poll from passing without any movement.
  await slides.nth(first.length - 1).focus();
  await page.keyboard.press('Tab');
  const reached = await page.evaluate(() => document.activeElement?.querySelector('h3')?.textContent);
  expect(first).not.toContain(reached);
  await expect.poll(() => wholeSlides(page)).toContain(reached);
});

test.each([
  ['en', phone],
  ['fr', desktop],
])('items have no serious accessibility violations (%s, %o)', async (language, viewport) => {
  const page = await journey.open(`/${language}/`, { viewport });
  // While a page fades in, its texts have little contrast.
  const expectNoViolations = () => expect.poll(() => seriousA11yViolations(page)).toEqual([]);
  // Each pass checks the page it starts from and then clicks. The speaker is therefore opened from
  // the session's detail page, and the speaker's own page is left for the check after the loop.
  for (const [item, detail] of [
    ['.session a', '.sessiondetailpage'],
    ['a.speaker', '.persondetailpage'],
  ] as const) {
    await expectNoViolations();
    await page.locator(item).first().click();
    await page.locator(`${detail} a:visible`).first().waitFor();
  }
  await expectNoViolations();
});
