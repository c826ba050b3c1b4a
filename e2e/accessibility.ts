import { createRequire } from 'node:module';
import type { Page } from 'playwright-core';

const axe = createRequire(import.meta.url).resolve('axe-core');

/** Runs axe and returns its serious and critical violations, each with its element. `exclude` takes CSS selectors. */
export async function seriousA11yViolations(page: Page, exclude: string[] = []): Promise<string[]> {
  if (await page.evaluate(() => !('axe' in window))) {
    await page.addScriptTag({ path: axe });
    // To axe, the closed menu's transparent overlay covers the page, whose colours it then doesn't judge.
    await page.addStyleTag({ content: '.appmenu:not(.expanded) { visibility: hidden; }' });
    // Half faded in, items have little contrast.
    await page.addStyleTag({ content: '.velmar-item { transition: none !important; }' });
  }
  const violations = await page.evaluate(
    (excluded) =>
      (window as unknown as { axe: typeof import('axe-core') }).axe
        // Describing and transferring the elements that pass takes longer than checking them.
        .run({ exclude: excluded }, { resultTypes: ['violations'], selectors: false })
        .then(({ violations }) => violations),
    exclude,
  );
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
}
