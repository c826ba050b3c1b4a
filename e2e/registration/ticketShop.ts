import type { Page } from 'playwright-core';

/** Steps of the demo's ticket shop, in any language. */

/** Impatient buyers press twice: the second click must not reach the next step. */
const next = (page: Page) => page.locator('.allownext').dblclick();

export const addDayPass = (page: Page) =>
  page
    .locator('.basketitem', { hasText: /9[.,]50/ })
    .locator('.incqty')
    .click();

/** Takes a basket of one ticket, for the buyer, as far as the summary. */
export async function checkOut(page: Page, mail: string, provider?: string): Promise<void> {
  await next(page);
  const values = ['Léo', 'Marchand', mail, '', '4 quai des Tanneurs', '44000', 'Nantes'];
  for (const [index, value] of values.entries())
    await page.locator('.fillorderdetail input').nth(index).fill(value);
  if (provider) await page.locator('.orderform select').selectOption({ label: provider });
  await next(page);
  await page.locator('.fillticketsdetail').waitFor();
  await next(page);
  await page.locator('.paymentmode.selected').waitFor();
}
