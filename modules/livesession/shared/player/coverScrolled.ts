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

/**
 * A ref of the element that scrolls a step. Its style sheet gets the colour behind each sticky part, whoever has painted
 * it, so that the part covers what scrolls beneath it. Without such a colour, a part scrolls too.
 */
export function coverScrolled(holder: HTMLElement | null): (() => void) | undefined {
  const live = holder?.closest('.livesession-container');
  if (!holder || !live) return undefined;

  function update(): void {
    for (const [name, selector] of Object.entries(stickyParts)) {
      const around = holder?.querySelector(selector)?.parentElement;
      const color = (around && colorBehind(around)) ?? '';
      holder?.style.setProperty(`--${name}-background`, color);
      holder?.style.setProperty(`--${name}-position`, color && 'sticky');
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
