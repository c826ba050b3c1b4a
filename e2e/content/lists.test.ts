/*
 * Drives the session lists in a browser, by touch, pointer, mouse and keyboard, and checks that
 * the items shown, the address and the scroll position agree. The tests share one journey and its
 * sandbox, and they set faults or the event there before the steps that depend on them. `titles`
 * is the meeting point: it waits for a rendered list, and its result is compared before and after
 * paging, going back, reloading or opening the same address elsewhere. State that arrives late,
 * such as a query parameter, is polled.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { seriousA11yViolations } from '../accessibility.ts';
import { breakPlatform, desktop, startJourney, waitForApp } from '../browser.ts';

// Enough sessions for more than one page a day.
const journey = startJourney({ motion: true, sessions: 900 });

/** The headings of the items that a list renders at once, when they have faded in. */
async function titles(page: Page): Promise<string[]> {
  // `every` is true for an empty array, so without the length check a list that has not rendered
  // yet would pass as faded in.
  await page.waitForFunction(() => {
    const items = [...document.querySelectorAll('.listlayout .velmar-item')];
    return items.length > 0 && items.every((item) => getComputedStyle(item).opacity === '1');
  });
  // With 45 items rendered, the first 30 count, so two readings still match when one of them has
  // rendered further down.
  return (await page.locator('.listlayout .velmar-item h3').allTextContents()).slice(0, 30);
}

/**
 * Gives null when the address lacks the key, which is how a test sees that the page was not
 * changed.
 */
const inQuery = (page: Page, key: string) => new URL(page.url()).searchParams.get(key);
const scrollTop = (page: Page) => page.locator('.allsessionspage').evaluate((element) => element.scrollTop);
/**
 * Measured from the window's left edge, so it falls below zero as the row moves left.
 */
const itemsLeft = (page: Page) =>
  page.locator('.swipeableviews-container').evaluate((row) => row.getBoundingClientRect().left);
const isFocused = (element: Element) => element === document.activeElement;

/** Drags a finger from right to left, and lifts it once the items have followed. */
async function swipeLeft(page: Page, end: 'touchEnd' | 'touchCancel' = 'touchEnd'): Promise<void> {
  // Playwright's own touchscreen can only tap, so the drag goes through the DevTools protocol,
  // which needs a Chromium browser.
  const input = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove', x: number) =>
    input.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y: 400 }] });
  await touch('touchStart', 370);
  // Twelve moves from 340 down to 10, which makes 360 pixels of travel from the start at 370.
  for (let x = 340; x >= 10; x -= 30) await touch('touchMove', x);
  // The finger is still down here. Both endings therefore meet a row that has moved more than 250
  // pixels, and differ only in the event that follows.
  await expect.poll(() => itemsLeft(page)).toBeLessThan(-250);
  // The protocol wants no touch points in an event that ends or cancels a touch.
  await input.send('Input.dispatchTouchEvent', { type: end, touchPoints: [] });
}

test('on a phone and offline, the programme stays the same list at the same place', async () => {
  const page = await journey.open('/en/sessions');
  await titles(page);
  // The cut comes after the first list has rendered and lasts until the faults are cleared near
  // the end, so paging, search, filters and the reload all do without the platform.
  breakPlatform(journey.sandbox, { connection: 'cut' });

  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await page.getByRole('searchbox').fill('the');
  await expect.poll(() => inQuery(page, 'searchtext')).toBe('the');
  await page.getByRole('button', { name: /^Filter/ }).click();
  const modal = page.getByRole('dialog', { name: 'Filter' });
  const result = modal.getByRole('button', { name: /^Results/ });
  // Read before a theme is checked, to prove below that the filters change the label.
  const unfiltered = await result.textContent();
  for (const theme of [
    'Water in the city',
    'Heat and shade',
    'Living soil',
    'Slow streets',
    'Living together',
  ]) {
    await modal.getByLabel(theme).check();
  }
  expect(await result.textContent()).not.toBe(unfiltered);
  expect(await seriousA11yViolations(page)).toEqual([]);
  await result.click();
  await modal.waitFor({ state: 'detached' });

  const firstPage = await titles(page);
  await swipeLeft(page);
  await expect.poll(() => inQuery(page, 'page')).toBe('2');
  const secondPage = await titles(page);
  expect(secondPage).not.toContain(firstPage[0]);
  expect(await seriousA11yViolations(page)).toEqual([]);

  // Taken before the detour through a session, to open the same list elsewhere at the end.
  const url = page.url();
  // Any offset but 0 will do, as a list that merely starts again at the top would then fail.
  await page.locator('.allsessionspage').evaluate((element) => element.scrollTo(0, 30));
  await page.locator('.session-item h3').nth(1).click();
  // Going back before the list is gone could let `titles` read the old one instead of a restored
  // one.
  await page.locator('.allsessionspage').waitFor({ state: 'detached' });
  await page.goBack();
  expect(await titles(page)).toEqual(secondPage);
  await expect.poll(() => scrollTop(page)).toBe(30);
  await page.reload();
  await waitForApp(page);
  expect(await titles(page)).toEqual(secondPage);

  // A second page needs the platform again. It must then show the same titles as the list that was
  // put together offline.
  journey.sandbox.faults.length = 0;
  const other = await journey.open(url.replace(journey.sandbox.url, ''), { viewport: desktop });
  expect(await titles(other)).toEqual(secondPage);
});

test('without touch events, pointer events swipe, and an interrupted swipe springs back', async () => {
  const page = await journey.open('/en/sessions', { viewport: { width: 390, height: 800 } });
  // Guards the premise: with touch events present, the swipes below could pass without pointer
  // events being used.
  expect(await page.evaluate(() => 'ontouchstart' in document.body)).toBe(false);
  await titles(page);
  const atRest = await itemsLeft(page);

  await swipeLeft(page, 'touchCancel');
  await expect.poll(() => itemsLeft(page)).toBe(atRest);
  // The cancelled drag went as far as the next one does, so distance alone must not turn the page.
  expect(inQuery(page, 'page')).toBeNull();
  await swipeLeft(page);
  await expect.poll(() => inQuery(page, 'page')).toBe('2');
});

test('tabs, pager and pickers work by keyboard, in French', async () => {
  const page = await journey.open('/fr/sessions', { viewport: desktop });
  const tab = page.locator('.tabheader-tags a').nth(1);
  await expect.poll(() => page.locator('.tabheader-tags a').last().textContent()).toContain('À toute heure');
  await tab.press('Enter');
  expect(await tab.getAttribute('aria-current')).toBe('true');
  await titles(page);

  const secondPage = page.getByRole('link', { name: 'Page 2' });
  await secondPage.press('Enter');
  expect(await secondPage.getAttribute('aria-current')).toBe('page');
  // The list is replaced under the pager, and a keyboard user must not lose their place in it.
  expect(await secondPage.evaluate(isFocused)).toBe(true);
  expect(await scrollTop(page)).toBe(0);

  await page.getByRole('button', { name: 'Intervenant', exact: true }).press('Enter');
  await page.keyboard.press('Tab');
  await titles(page);
  await page.getByRole('listbox').waitFor();
  expect(await seriousA11yViolations(page)).toEqual([]);
  // Goes to whatever has the focus, so it narrows the options only if Tab led into the picker.
  // Typed without its accent, the name must still match.
  await page.keyboard.type('ines');
  await expect.poll(() => page.getByRole('listbox').getByRole('option').count()).toBe(1);
  const picker = page.getByRole('combobox', { name: 'Intervenant' });
  // Measured against the filter and not the window, so that scrolling the page makes no
  // difference.
  const offsetInFilter = () =>
    picker.evaluate(
      (input) => input.getBoundingClientRect().top - input.closest('.filter')!.getBoundingClientRect().top,
    );
  const offset = await offsetInFilter();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: /^Retirer Inès/ }).waitFor();
  // With 0 digits, a difference of less than half a pixel passes.
  expect(await offsetInFilter()).toBeCloseTo(offset, 0);
  await titles(page);
  // An empty list would pass this loop, but `titles` has just waited for at least one item.
  for (const text of await page.locator('.session-item').allTextContents()) expect(text).toContain('Inès');
});

test('the older lists filter in place, page by links, and keep names whole in larger texts', async () => {
  journey.sandbox.setUp.event = 'night-council';
  const page = await journey.open('/en/sessions');
  // Listens before the click, since the popup could open before a later wait began.
  const popup = page.waitForEvent('popup');
  await page.getByText('Log in', { exact: true }).filter({ visible: true }).first().click();
  await (await popup).getByRole('button', { name: 'Camille' }).click();
  // Six of the seven sessions fit on the first page, which leaves one for page 2.
  expect(await titles(page)).toHaveLength(6);

  await page.getByRole('button', { name: /^Filter/ }).click();
  await page.getByLabel('Talk').check();
  await expect.poll(() => titles(page)).toHaveLength(2);
  expect(await seriousA11yViolations(page)).toEqual([]);
  await page.getByLabel('Talk').uncheck();
  await page.getByRole('button', { name: 'Results : 7 sessions' }).click();

  await page.getByRole('link', { name: 'Page 2' }).click();
  await expect.poll(() => titles(page)).toEqual(['The charter, line by line']);
  await page.goBack();
  await expect.poll(() => titles(page)).toHaveLength(6);

  await page.goto(`${journey.sandbox.url}/en/speakers`);
  const lastName = page.getByText('Corvaisier').filter({ visible: true });
  for (const textSize of [100, 115, 130, 200]) {
    await page.addStyleTag({ content: `html { font-size: ${textSize}% }` });
    // A range has a rectangle for each line its text runs over, so a name broken in two would give
    // 2. The range covers the last name alone, as other text in the same node may wrap.
    const lines = await lastName.evaluate(({ firstChild }) => {
      const word = document.createRange();
      const start = firstChild?.textContent?.indexOf('Corvaisier') ?? 0;
      word.setStart(firstChild!, start);
      word.setEnd(firstChild!, start + 'Corvaisier'.length);
      return word.getClientRects().length;
    });
    expect(lines, `${textSize} %`).toBe(1);
  }
});
