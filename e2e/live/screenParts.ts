import type { Page } from 'playwright-core';

/** In pixels. Rounded corners and the space that a font keeps for accents may touch. */
const tolerance = 3;

/**
 * What a hall could not read on a second screen: texts and charts that leave the screen, and those that cover each
 * other. Empty when all is well.
 */
export const unreadableParts = (page: Page): Promise<string[]> =>
  page.evaluate((slack) => {
    const layout = document.querySelector('.livesession-stepholder:not([inert]) .step-layout');
    if (!layout) return ['There is no step.'];
    const parts: { name: string; box: DOMRect }[] = [];
    const add = (name: string, box: DOMRect) => box.width * box.height && parts.push({ name, box });

    for (const chart of layout.querySelectorAll(
      '.livepie > svg, .livebar-fill, .liveanswer-gauge, canvas, img',
    )) {
      const isBehindText = chart.matches('.compact .liveanswer-gauge');
      if (!isBehindText) add(chart.getAttribute('class') ?? chart.tagName, chart.getBoundingClientRect());
    }
    const texts = document.createTreeWalker(layout, NodeFilter.SHOW_TEXT);
    for (let text = texts.nextNode(); text; text = texts.nextNode()) {
      if (text.parentElement?.closest('svg, style')) continue;
      const message = text.parentElement?.closest('.livemessage');
      const wall = message?.parentElement?.getBoundingClientRect();
      const isWaiting = wall && message && message.getBoundingClientRect().left > wall.right;
      if (isWaiting) continue;
      const range = document.createRange();
      range.selectNodeContents(text);
      const { x, y, width, height } = range.getBoundingClientRect();
      const margin = height / 12;
      add(text.textContent ?? '', new DOMRect(x, y + margin, width, height - 2 * margin));
    }

    // On a phone, the app's bars are around it.
    const screen = layout.closest('.livesession-stepholder')?.getBoundingClientRect() as DOMRect;
    const leaves = ({ box }: (typeof parts)[number]) =>
      Math.min(
        box.left - screen.left,
        box.top - screen.top,
        screen.right - box.right,
        screen.bottom - box.bottom,
      ) < -slack;
    const covers = ({ box: a }: (typeof parts)[number], { box: b }: (typeof parts)[number]) =>
      Math.min(a.right, b.right) - Math.max(a.left, b.left) > slack &&
      Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top) > slack;
    return parts.flatMap((part, index) => [
      ...(leaves(part) ? [`"${part.name}" leaves the screen`] : []),
      ...parts
        .slice(index + 1)
        .filter((other) => covers(part, other))
        .map((other) => `"${part.name}" covers "${other.name}"`),
    ]);
  }, tolerance);

/** The height of the smallest line of text in the parts of a second screen, relative to the screen's. */
export const smallestLine = (page: Page, selector: string): Promise<number> =>
  page.evaluate((selector) => {
    const heights: number[] = [];
    for (const part of document.querySelectorAll(`.livesession-stepholder:not([inert]) ${selector}`)) {
      const texts = document.createTreeWalker(part, NodeFilter.SHOW_TEXT);
      for (let text = texts.nextNode(); text; text = texts.nextNode()) {
        const range = document.createRange();
        range.selectNodeContents(text);
        heights.push(...Array.from(range.getClientRects(), ({ height }) => height));
      }
    }
    return Math.min(...heights) / innerHeight;
  }, selector);
