/*
 * Submits a search from the header of the page that is open; callers wait for the results.
 */
import type { Page } from 'playwright-core';

export async function searchFromHeader(page: Page, text: string): Promise<void> {
  const header = page.locator('.appheader-search');
  await header.locator('.searchbtn').click();
  await header.getByRole('searchbox').fill(text);
  await page.keyboard.press('Enter');
}
