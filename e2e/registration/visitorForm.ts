import type { Page } from 'playwright-core';
import { button } from '../browser.ts';

/** Steps of the demo's main registration, in English. */

/** Many people double-click everything: the second click must not reach the next step. */
export const next = (page: Page) =>
  page.locator('.multistepregistration').getByRole('button', { name: 'Next' }).dblclick();

/** From the home page to the form's first page, filled in. */
export async function startForm(
  page: Page,
  firstname: string,
  lastname: string,
  mail: string,
): Promise<void> {
  await button(page, 'Join us').click();
  await button(page, 'Start my registration').click();
  await page.getByLabel('First name').fill(firstname);
  await page.getByLabel('Last name').fill(lastname);
  await page.getByLabel('Email').fill(mail);
}

/** From the form's first page, once it is filled in, to the choice of sessions. Allows networking. */
export async function finishForm(page: Page): Promise<void> {
  await next(page);
  await page.getByRole('checkbox', { name: /^I agree/ }).check();
  await next(page);
  await page.getByText('Would you like to meet people?').waitFor();
  await page.getByText('Join networking').click();
  await next(page);
  await page.getByText('Book your seats').waitFor();
}

/** Picks the last workshop on offer, and returns its id. */
export async function bookWorkshop(page: Page): Promise<string | undefined> {
  const workshop = page.locator('.session-wrapper').last();
  await workshop.getByRole('checkbox').press('Space');
  return (await workshop.locator('.velmar-item').getAttribute('id'))?.replace('item-', '');
}
