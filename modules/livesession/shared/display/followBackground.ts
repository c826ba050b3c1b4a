import { contrast, readable, textOn } from '#app/components/theme/contrast.ts';

/** The parts of a step that stay in view while the rest scrolls beneath them. */
const stickyParts = {
  header: '.step-header',
  question: '.step-item-question',
  actions: '.answerform-actions',
};

/** The colour behind what is in an element. A picture or a gradient is no colour. */
function colorBehind(element: Element): string | undefined {
  const { backgroundColor: color, backgroundImage } = getComputedStyle(element);
  if (backgroundImage !== 'none') return undefined;
  const alpha = /^rgba|\//.test(color) ? Number(/[\d.]+(?=\)$)/.exec(color)?.[0]) : 1;
  if (alpha === 1) return color;
  const below = element.parentElement ? colorBehind(element.parentElement) : 'white';
  return alpha && below
    ? `color-mix(in srgb, rgb(from ${color} r g b / 1) ${100 * alpha}%, ${below})`
    : below;
}

/** The theme's accent for texts: its own, or else the one that is derived from it. */
const accents = ['--bloc-accent--color', '--color-primary-text'];

/** The accent that can be read on a step, where a speaker's sheet has changed the background under the theme's. */
function accentOn(layout: Element): string {
  const { color } = getComputedStyle(layout);
  const theme = getComputedStyle(layout.parentElement ?? layout);
  const accent = accents.map((name) => theme.getPropertyValue(name)).find(Boolean);
  const behind = colorBehind(layout);
  const isHidden = contrast(accent, behind ?? textOn(color)) < 4.5;
  if (!isHidden) return '';
  return behind ? String(readable(accent, behind, color)) : color;
}

/** Another script may watch the element too, so nothing is written twice. */
function setProperty({ style }: HTMLElement, name: string, value: string): void {
  if (style.getPropertyValue(name) !== value) style.setProperty(name, value);
}

/**
 * A ref of the element that scrolls a step. It tells the app's style sheets what is behind the step's content, whatever
 * has painted it: the sticky parts cover what scrolls beneath them, and scroll too where there is no plain colour.
 */
export function followBackground(holder: HTMLElement | null): (() => void) | undefined {
  const live = holder?.closest('.livesession-container');
  if (!holder || !live) return undefined;

  function update(): void {
    if (!holder) return;
    const layout = holder.querySelector<HTMLElement>('.step-layout');
    if (layout) for (const name of accents) setProperty(layout, name, accentOn(layout));
    for (const [name, selector] of Object.entries(stickyParts)) {
      const around = holder.querySelector(selector)?.parentElement;
      const color = (around && colorBehind(around)) ?? '';
      setProperty(holder, `--${name}-background`, color);
      setProperty(holder, `--${name}-position`, color && 'sticky');
    }
    // Its own changes.
    changes.takeRecords();
  }
  const changes = new MutationObserver(update);
  changes.observe(holder, { subtree: true, childList: true, attributes: true });
  changes.observe(live, { attributes: true });
  // Style sheets and pictures.
  live.addEventListener('load', update, true);
  update();
  return () => {
    changes.disconnect();
    live.removeEventListener('load', update, true);
  };
}
