import type { Page } from 'playwright-core';

export const formPath = '/registration/workshop';

/** Fills the mandatory fields of the first two pages. */
export async function goToLastPage(page: Page): Promise<void> {
  await page.locator('[name=firstname]').fill('Ada');
  await page.locator('[name=lastname]').fill('Byron');
  await page.locator('[name=mail]').fill(`${crypto.randomUUID()}@example.org`);
  await page.locator('.pagedentityformnav .next').click();
  await page.locator('[data-lng=en]').fill('Rain gardens');
  await page.locator('[data-lng=fr]').fill('Jardins de pluie');
  await page.locator('.pagedentityformnav .next').click();
}

/** Runs the action that validates the form, and returns what the form sends. */
export async function sentBy(page: Page, validate: () => Promise<void>): Promise<Record<string, unknown>> {
  const [request] = await Promise.all([
    page.waitForRequest(
      (request) => request.method() === 'POST' && request.url().includes('registered/front'),
    ),
    validate(),
  ]);
  await page.getByRole('heading', { name: /^Thank you/ }).waitFor();
  return request.postDataJSON();
}
