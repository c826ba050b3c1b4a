import type { Locator, Page } from 'playwright-core';
import { button } from '../browser.ts';

/** Adds someone whom the event doesn't know yet on the team page, and returns their row. */
export async function addTeamMember(
  page: Page,
  firstname: string,
  lastname: string,
  mail: string,
): Promise<Locator> {
  // The wizard needs the quotas, which arrive with the members.
  await page.locator('.partneraccount').first().waitFor();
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
