import type { Locator, Page } from 'playwright-core';
import { button } from '../browser.ts';

/** Adds someone whom the event doesn't know yet on the team page, and returns their row. */
export async function addTeamMember(
  page: Page,
  firstname: string,
  lastname: string,
  mail: string,
): Promise<Locator> {
  await button(page, 'Add team member').click();
  await page.getByLabel('email address').fill(mail);
  await page.keyboard.press('Enter');
  await page.getByRole('textbox', { name: 'First name' }).fill(firstname);
  await page.getByRole('textbox', { name: 'Last name' }).fill(lastname);
  await button(page, 'Save').click();
  const row = page.locator('.partneraccount', { hasText: mail });
  await row.getByText('Access badge (Exhibitor)').waitFor();
  return row;
}
