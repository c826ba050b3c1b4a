import { readdir, readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import type * as TestingLibrary from '@testing-library/dom';
import type { Driver } from './driver.ts';
import { until } from './processes.ts';

type Role = 'button' | 'link' | 'heading' | 'textbox' | 'searchbox' | 'radio' | 'text';

const finder = await readFile(
  createRequire(import.meta.url).resolve('@testing-library/dom/dist/@testing-library/dom.umd.min.js'),
  'utf8',
);

/** Runs in the page: the elements that a user sees and hears under this name. */
function findAll(role: Role, name: string): Element[] {
  const { TestingLibraryDom } = window as unknown as { TestingLibraryDom: typeof TestingLibrary };
  const found =
    role === 'text'
      ? TestingLibraryDom.queryAllByText(
          document.body,
          (_text, element) => element?.textContent?.trim() === name,
        )
      : TestingLibraryDom.queryAllByRole(document.body, role, { name, hidden: true });
  return found.filter((element) => element.checkVisibility({ visibilityProperty: true }));
}

/** Runs in the page: the centre of the first of these elements that a finger can reach. Scrolls to it if it must. */
function pointOf(elements: Element[]): [x: number, y: number] | undefined {
  const isMoving = (element: Element) =>
    document.getAnimations().some(({ playState, effect }) => {
      const moved = effect instanceof KeyframeEffect && effect.getTiming().iterations === 1 && effect.target;
      return playState === 'running' && moved && moved.contains(element);
    });
  const reach = (element: Element): [number, number] | undefined => {
    const { x, y, width, height } = element.getBoundingClientRect();
    const point: [number, number] = [x + width / 2, y + height / 2];
    return element.contains(document.elementFromPoint(...point)) ? point : undefined;
  };
  for (const element of elements) {
    if (isMoving(element)) return undefined;
    const point = reach(element);
    if (point) return point;
    element.scrollIntoView({ block: 'center', behavior: 'instant' });
    const scrolled = reach(element);
    if (scrolled) return scrolled;
  }
  return undefined;
}

/** What a user does and sees in a browser, found by role and name, or by a text. */
export function createScreen(driver: Driver, site: string, folder: string) {
  /** Evaluates an expression in the page. */
  const evaluate = async <T>(expression: string): Promise<T> =>
    JSON.parse(await driver.evaluate(`JSON.stringify((${expression}) ?? null)`));

  async function find<T>(role: Role, name: string, use: string): Promise<T | null> {
    if (!(await evaluate('window.TestingLibraryDom'))) await driver.evaluate(`(() => {${finder}\n})()`);
    return evaluate(`(${use})((${findAll})(${JSON.stringify(role)}, ${JSON.stringify(name)}))`);
  }

  /** Where to click an element, once it has stopped moving. */
  function placeOf(role: Role, name: string) {
    let last = '';
    return until(`the ${role} "${name}"`, async () => {
      const point = await find<[number, number]>(role, name, String(pointOf));
      const isStill = String(point) === last;
      last = String(point);
      return (isStill && point) || undefined;
    });
  }

  const screen = {
    driver,
    evaluate,
    open: (path: string) => driver.go(site + path),
    see: (role: Role, name: string) =>
      until(
        `the ${role} "${name}"`,
        async () => (await find<boolean>(role, name, '(found) => found.length > 0')) || undefined,
      ),
    click: async (role: Role, name: string) => driver.click(...(await placeOf(role, name))),
    async type(role: Role, name: string, text: string) {
      await screen.click(role, name);
      await driver.type(text);
    },
    /** Takes steps in the window that an action opens, until that window closes. */
    async inPopup(open: () => Promise<void>, steps: () => Promise<void>) {
      const [own = ''] = await driver.windows();
      await open();
      await driver.use(
        await until('a popup', async () => (await driver.windows()).find((one) => one !== own)),
      );
      await steps();
      await until('the popup to close', async () =>
        (await driver.windows()).length === 1 ? true : undefined,
      );
      await driver.use(own);
    },
    /** The name of the file that the browser has saved. */
    saved: (ending: string) =>
      until(`a file ${ending}`, async () => (await readdir(folder)).find((name) => name.endsWith(ending))),
  };
  return screen;
}

export type Screen = ReturnType<typeof createScreen>;
