/*
 * Drives the registration form in a browser, in two ways. The first test fills and sends it with
 * the keyboard alone, and compares the posted body with what was typed. The second runs on a phone
 * in French and on a desktop in English: it presses Next on incomplete and complete pages, then
 * changes page and language, and checks that errors appear, values stay and no page overflows
 * sideways.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { seriousA11yViolations } from '../accessibility.ts';
import { desktop, phone, startJourney } from '../browser.ts';
import { formPath, sentBy } from './formJourney.ts';

const journey = startJourney();

/** Presses Tab until the element has the focus; fails if the keyboard cannot reach it. */
async function tabTo(page: Page, selector: string, key = 'Tab'): Promise<void> {
  const target = page.locator(selector).first();
  await target.waitFor();
  // The focus is checked before each press, so an element that already has it costs none. The 40th
  // press is not followed by a check, so the farthest element that can be reached is 39 presses
  // away.
  for (let presses = 0; presses < 40; presses++) {
    if (await target.evaluate((element) => element === document.activeElement)) return;
    await page.keyboard.press(key);
  }
  throw new Error(`The keyboard does not reach ${selector}`);
}

test('a form with every editor is filled and sent by keyboard alone', async () => {
  const page = await journey.open(formPath, { viewport: desktop });
  /** Goes to a control and types; a line break is Enter. */
  const type = async (selector: string, text: string, ...keys: string[]) => {
    // The walk starts from the current focus, so the calls below follow the tab order of the form.
    await tabTo(page, selector);
    await page.keyboard.type(text);
    for (const key of keys) await page.keyboard.press(key);
  };

  // The Enter at the end must not turn the page. The body expected below has lost the trailing
  // space but keeps the tags as typed.
  await type('[name=firstname]', '<b>Ada</b> \n');
  await type('[name=lastname]', 'Byron');
  // A zero-width space before the address and a no-break space after it must both be gone from
  // what is sent.
  await type('[name=mail]', '\u200bada@example.org\u00a0');
  await type('[name=country]', 'Fr');
  await type('.yes input', ' ');
  // Three steps from the first item lead to the fourth, which is sent as lastVisit 4.
  await type('.rating-item', '', 'ArrowRight', 'ArrowRight', 'ArrowRight');
  await type('[name=github]', 'ada');
  await type('.next', '\n');

  await type('[data-lng=en]', 'Rain gardens');
  await type('[data-lng=fr]', 'Jardins de pluie');
  await type('[name=audience]', '', 'ArrowDown');
  await type('.keywordbubble', ' ');
  await type('.pseudoinput', '\n');
  await type('.popover-dropdownmultiple .item', ' ', 'Escape');
  // Escape closes the popover. The focus must be back on its control before the next Tab, or the
  // walk would start from somewhere else.
  await page.locator('.pseudoinput:focus').waitFor();
  await type('.multiselecteditor :last-child > input', ' ');
  // A decimal comma is accepted, and the value is sent as the string 12.5.
  await type('[name=seats]', '12,5');
  // The last characters are typed just before the page turns.
  await tabTo(page, '[name=summary]', 'Shift+Tab');
  await page.keyboard.type('Bring boots');
  await type('.next', '\n');

  // Typed as day, month and year, and sent as 2031-06-14T00:00:00.
  await type('.entityfield-day input', '14/06/2031');
  await type('[name=consent]', ' ');
  await type('.entityfield-captcha button', '\n');
  // Steps count from 0, so the third page is step 2.
  expect(new URL(page.url()).search).toBe('?registrationstep=2');

  // The action is passed as a function because sentBy must listen for the request before Enter is
  // pressed. A field that is not listed here fails the comparison too.
  expect(await sentBy(page, () => type('.validate', '\n'))).toEqual({
    status: 0,
    registrationMode: 1,
    preferredLanguage: 'en',
    firstname: '<b>Ada</b>',
    lastname: 'Byron',
    mail: 'ada@example.org',
    country: expect.stringMatching(/^fr/i),
    returning: true,
    lastVisit: 4,
    github: 'ada',
    title: { en: 'Rain gardens', fr: 'Jardins de pluie' },
    summary: 'Bring boots',
    audience: 'families',
    themes: [expect.any(String)],
    subjects: [expect.any(String)],
    equipment: ['water'],
    room: 'boathouse',
    seats: '12.5',
    day: '2031-06-14T00:00:00',
    consent: true,
    captcha: expect.stringMatching(/^token/),
  });
});

// The language in "other" is the one switched to halfway, and "summary" is the field's label in
// that language: the French run ends up looking for "Summary".
test.each([
  {
    locale: 'fr-FR',
    viewport: phone,
    press: 'tap',
    required: 'Ce champ est requis',
    other: 'en',
    summary: 'Summary',
  },
  {
    locale: 'en-GB',
    viewport: desktop,
    press: 'click',
    required: 'This field is required',
    other: 'fr',
    summary: 'Résumé',
  },
] as const)(
  'in $locale, a $press on Next shows what is missing, and no change of page or language loses a value',
  async ({ locale, viewport, press, required, other, summary }) => {
    const page = await journey.open(formPath, { viewport, locale });
    // The point lies 4 pixels below the button's top edge, so a button pushed down by more than
    // that is no longer under the pointer.
    const pressButton = (selector: string) => page.locator(selector)[press]({ position: { x: 30, y: 4 } });
    async function expectSoundPage(group: string) {
      await page.locator(`.group-${group}`).waitFor();
      expect(await seriousA11yViolations(page)).toEqual([]);
      // The difference is how far the content sticks out sideways; 0 means that nothing does.
      expect(await page.locator('.entityform').evaluate((form) => form.scrollWidth - form.clientWidth)).toBe(
        0,
      );
    }

    // Leaving this field shows its error, which moves the button while it is being pressed.
    await page.locator('[name=mail]').fill('ada@');
    await pressButton('.next');
    await expect
      .poll(() => page.locator('.entityfield-firstname .msg').allTextContents())
      .toEqual([required]);
    // Waiting for the host group again shows that the press did not turn the page, and the checks
    // run while the errors are visible.
    await expectSoundPage('host');

    await page.locator('[name=firstname]').fill('Ada');
    await page.locator('[name=lastname]').fill('Byron');
    await page.locator('[name=mail]').fill('ada@example.org');
    await page.locator('.formerror').waitFor({ state: 'detached' });
    // An address without a scheme must not keep the next press from turning the page.
    await page.locator('[name=website]').fill('example.org');
    await pressButton('.next');
    await expectSoundPage('workshop');

    await page.locator('[data-lng=en]').fill('Rain gardens');
    await page.locator('[data-lng=fr]').fill('Jardins de pluie');
    await pressButton('.previous');
    await page.locator('.group-host').waitFor();
    expect(await page.locator('[name=mail]').inputValue()).toBe('ada@example.org');
    await pressButton('.next');
    await page.locator('[name=summary]').fill('Bring boots');
    await page.locator('#burger-menu').click();
    await page.locator('.appmenu').getByRole('button', { name: other, exact: true }).click();
    await page.locator(`html[lang=${other}]`).waitFor();
    await page.keyboard.press('Escape');
    // This uses the browser's history instead of the form's buttons. Going back must land on the
    // first page at once, so the change of language may not leave an entry of its own in between.
    await page.goBack();
    await page.locator('.group-host').waitFor();
    await page.goForward();
    await page.locator('.group-workshop').waitFor();
    // Finding the field by its translated label also proves that the new language is in use.
    expect(await page.getByLabel(summary).inputValue()).toBe('Bring boots');
    expect(await page.locator('[data-lng=fr]').inputValue()).toBe('Jardins de pluie');
    await pressButton('.next');
    await page.locator('.entityfield-day input').waitFor();
    await expectSoundPage('practical');
  },
);
