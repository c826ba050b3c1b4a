/** What the tour observes from inside the page. */

export interface PageProbe {
  /** What the page is still busy with, if anything. */
  activity(): string | undefined;
  /** Every text that was rendered since the last call, however briefly. */
  takeTexts(): string[];
  /** The visible messages that say that something is missing or has failed. */
  failures(): string[];
  /** The containers that scroll sideways although they should not. */
  overflows(): string[];
  /** Whether a title is on the screen, or what takes its place: the selected tab, the icon of a message. */
  hasTitle(): boolean;
  /** Measures layout shifts from now on, until the window is resized. */
  watchShift(): void;
  /** How far the layout has shifted by itself, as browsers measure it, and what moved first. */
  shift(): { distance: number; moved: string };
  /** The texts that end beyond a box that neither scrolls nor abbreviates them. */
  cutTexts(): string[];
  /** The page's class names: equal for pages of the same structure. */
  structure(): string;
  /** The page's texts, without those of the header and the menus. */
  content(): string;
}

declare global {
  interface Window {
    probe: PageProbe;
  }
}

/** Serialised and run in the page before the app, so it can't use anything from this module's scope. */
export function installProbe(): void {
  const QUIET_MS = 100;
  const texts = new Set<string>();
  const attributes = ['aria-label', 'placeholder', 'title', 'alt'];
  let lastActivity = 0;
  let requests = 0;

  const record = (node: Node) => {
    if (node.parentElement?.matches('script, style')) return;
    if (node instanceof Text) texts.add(node.data.trim());
    if (!(node instanceof Element)) return;
    for (const name of attributes) texts.add(node.getAttribute(name) ?? '');
    for (const child of node.childNodes) record(child);
  };
  new MutationObserver((changes) => {
    lastActivity = performance.now();
    for (const { type, target, addedNodes } of changes) {
      for (const node of type === 'childList' ? addedNodes : [target]) record(node);
    }
  }).observe(document, { subtree: true, childList: true, characterData: true, attributeFilter: attributes });

  const send = window.fetch;
  window.fetch = (...request) => {
    requests += 1;
    return send(...request).finally(() => {
      requests -= 1;
      lastActivity = performance.now();
    });
  };

  let shift = { distance: 0, moved: '' };
  let watchesShift = false;
  addEventListener('resize', () => {
    watchesShift = false;
  });
  const shifts = new PerformanceObserver((list) => {
    if (!watchesShift) return;
    for (const entry of list.getEntries() as (PerformanceEntry & {
      value: number;
      hadRecentInput: boolean;
      sources: { node: Element | null }[];
    })[]) {
      if (entry.hadRecentInput) continue;
      shift.distance += entry.value;
      shift.moved ||= entry.sources[0]?.node?.className ?? '';
    }
  });
  shifts.observe({ type: 'layout-shift' });

  const all = (selector: string) => [...document.querySelectorAll(selector)];
  const visible = (selector: string) =>
    all(selector).filter((element) => element.checkVisibility({ visibilityProperty: true }));
  const isOnScreen = ({ top, bottom, width, height }: DOMRect) =>
    width > 1 && height > 1 && top < innerHeight && bottom > 0;

  /** The box that clips what overflows it to the right, if there is one. */
  function clipOf(element: Element | null): Element | null {
    for (let box = element; box; box = box.parentElement) {
      if (box.matches('.carousel-row')) return null;
      const { overflowX, textOverflow } = getComputedStyle(box);
      if (overflowX === 'visible') continue;
      return /auto|scroll/.test(overflowX) || textOverflow === 'ellipsis' ? null : box;
    }
    return null;
  }

  const isBrief = ({ playState, effect }: Animation) =>
    playState === 'running' && Number(effect?.getComputedTiming().endTime) < 2000;

  window.probe = {
    activity() {
      if (requests > 0) return 'requesting';
      if (performance.now() - lastActivity < QUIET_MS) return 'rendering';
      if (visible('.loader, .pagestransition-exit').length > 0) return 'loading';
      // It hides the blocs below.
      if (all('[data-opening] .latecontent').length > 0) return 'loading';
      return document.getAnimations().some(isBrief) ? 'animating' : undefined;
    },
    takeTexts() {
      const taken = [...texts];
      texts.clear();
      return taken;
    },
    failures: () =>
      [...visible('.pagenotfound, .errorstate'), ...all('section[hidden] > h2')].map(
        (element) => element.textContent,
      ),
    overflows: () =>
      visible('html, .app-page, .mepagewrapper')
        .filter((element) => element.scrollWidth > element.clientWidth + 1)
        .map((element) => element.className || element.tagName),
    hasTitle: () =>
      visible('h1, h2, h3, .pagetitle > .title, .myspace-menu .active, .medallion').some(
        (title) =>
          (title.textContent.trim() || title.matches('.medallion')) &&
          isOnScreen(title.getBoundingClientRect()),
      ),
    watchShift() {
      shifts.takeRecords();
      shift = { distance: 0, moved: '' };
      watchesShift = true;
    },
    shift: () => shift,
    cutTexts() {
      const cut: string[] = [];
      const range = document.createRange();
      for (const element of visible('.app-page *, .app-header *, .mobile-footer *')) {
        for (const node of element.childNodes) {
          if (!(node instanceof Text) || !node.data.trim()) continue;
          const clip = clipOf(element)?.getBoundingClientRect();
          range.selectNode(node);
          if (clip && clip.width > 1 && range.getBoundingClientRect().right > clip.right + 1)
            cut.push(node.data);
        }
      }
      return cut;
    },
    content: () =>
      all('.app-page')
        .map((page) => page.textContent)
        .join(),
    structure: () =>
      [...new Set(all('.app-page, .app-page [class]').flatMap(({ classList }) => [...classList]))]
        .sort()
        .join(' '),
  };
}
