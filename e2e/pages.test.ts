/*
 * Checks in a real browser what depends on layout, focus, scrolling and time: long lists,
 * carousels, texts, columns and headers. The pages under test are built here as plain data, and
 * `platform` adds them to the first demo event as templates, each reachable under its key in
 * `pages`. The tests open them by that path and mostly compare measured boxes, with tolerances
 * where exact pixels would be too strict. They share one platform, so a test that alters its data
 * has to restore it.
 */
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { createDemoPlatform } from '#sandbox/demo/index.ts';
import {
  action,
  bloc,
  type Config,
  content,
  field,
  node,
  templatesOf,
  titled,
} from '#sandbox/demo/templates/parts.ts';
import { same } from '#sandbox/demo/text.ts';
import { seriousA11yViolations } from './accessibility.ts';
import { desktop, phone, signIn, startJourney } from './browser.ts';

/**
 * Items have a fixed height of 90 pixels, which makes a list's length predictable: 1000 items in
 * one column take about 90,000 pixels. The properties come last and so can override the template
 * or the items.
 */
const list = (count: number, properties: Config = {}) =>
  content('list', 'itemslist', {
    template: node('div', '', { fields: [field('title')], style: { display: 'block', height: 90 } }),
    items: Array.from({ length: count }, (_, index) => ({
      id: `${index}`,
      title: `Item ${index}`,
      $link: { content: 'venue' },
    })),
    ...properties,
  });
const carousel = (count: number, sliderSettings: Config) =>
  list(count, { itemsDisplayMode: 'carousel', sliderSettings });

/** A title and a text, placed by the layout. */
const layouts = {
  small: { header: { position: 'left' }, content: { size: 'small' } },
  half: { header: { position: 'right' }, content: { size: 'half' } },
  large: { content: { position: 'left', size: 'large' } },
  tall: { header: { size: 'tall' } },
  phoneleft: { smartphone: { header: { position: 'left' } } },
  phoneright: { smartphone: { header: { position: 'right' } } },
};
/**
 * The layout's name is also the title, so that the test can match each measured header to its
 * expected numbers by its text.
 */
const placed = Object.entries(layouts).map(([name, layout]) =>
  content(name, 'htmlcontent', { html: same('<p>Text</p>') }, { ...titled(same(name)), layout }),
);

/**
 * Uses the position as the id, so that two such blocs on one page can be told apart, as `#ct-left`
 * and `#ct-right`.
 */
const besideTitle = (position: string, items: ReturnType<typeof list>) => ({
  ...items,
  id: position,
  ...titled(same('Workshops')),
  layout: { header: { position, size: 'small' } },
});

/**
 * Without properties the speakers get the default layout, which the tests compare with an explicit
 * one. The template named here is added in `platform` below.
 */
const speakers = (id: string, properties?: Config) =>
  content(id, 'teaserspeakers', { template: 'plainspeaker', ...properties });

const pages = {
  beside: content(
    'beside',
    'htmlcontent',
    { html: same('<p>Text</p>') },
    {
      ...titled(same('Workshops')),
      layout: { header: { position: 'left', size: 'small' } },
      actions: [action(same('See all the workshops'), { target: 'home' })],
    },
  ),
  pictured: content(
    'pictured',
    'htmlcontent',
    { html: same('<p>Text</p>') },
    {
      header: {
        title: same('Workshops'),
        picture: "data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg'/>",
      },
      actions: [action(same('See all the workshops'), { target: 'home' })],
    },
  ),
  columns: [speakers('default'), speakers('five', { itemsLayout: 'col5' })],
  sideways: [besideTitle('left', carousel(12, {})), besideTitle('right', list(1000))],
  long: list(5000, { itemsLayout: 'col1' }),
  centred: carousel(12, { arrows: false, dots: true, initialSlide: 5, centerMode: true }),
  text: content('text', 'htmlcontent', {
    html: same(
      '<p>Doors</p><h3>Prices</h3><table><tr><th>Wednesday</th><td>Free</td></tr></table>' +
        '<table><tr><td rowspan="2">A photo</td><td>Its title</td></tr><tr><td>and its text</td></tr></table>' +
        '<table cellpadding="0"><tr><td>One half</td><td>and the other</td></tr></table>',
    ),
  }),
  playing: carousel(6, { autoplay: true, autoplaySpeed: 600, speed: 200, dots: true }),
};

const journey = startJourney({
  motion: true,
  platform(baseUrl) {
    const platform = createDemoPlatform({ baseUrl });
    const template = templatesOf('test', '2020-01-01T00:00:00');
    for (const [name, contents] of Object.entries({ ...pages, placed })) {
      // A page may be one content or an array of them; wrapping and flattening gives an array in
      // both cases.
      const config = { blocs: [bloc(name, [contents].flat())] };
      platform.events[0]?.templates.push(template('companion', 'contentpage', name, config));
    }
    const plainspeaker = { template: node('div', '', { fields: [field('lastname')] }) };
    platform.events[0]?.templates.push(template('companion', 'template', 'plainspeaker', plainspeaker));
    return platform;
  },
});

/**
 * During a transition the page being left is still in the document. Leaving it out keeps the
 * scroll position that of the page being entered.
 */
const scroller = (page: Page) => page.locator('.app-page:not(.pagestransition-exit)');
const scrollTop = (page: Page) => scroller(page).evaluate((element) => element.scrollTop);
const focused = (page: Page) => page.evaluate(() => document.activeElement?.textContent);

test('a long list grows under the keyboard, and going back returns to the followed link', async () => {
  const page = await journey.open('/en/content/long');
  const item = (index: number) => page.locator(`#item-${index} a`);
  await item(29).waitFor();
  // Only a small part of the 5000 items may be rendered at first; the rest is added as the user
  // moves down.
  expect(await page.locator('.velmar-item').count()).toBeLessThan(100);
  await page.keyboard.press('PageDown');
  await expect.poll(() => scrollTop(page)).toBeGreaterThan(500);

  await item(29).focus();
  for (let index = 30; index <= 70; index += 1) {
    // The next item must exist before Tab is pressed, or the focus would leave the list. The 41
    // presses, for 30 to 70, take the focus from item 29 to item 70.
    await item(index).waitFor();
    await page.keyboard.press('Tab');
  }
  // Scrolls without animation, so that the position read next is final and can be compared exactly
  // later.
  await item(70).evaluate((link) => link.scrollIntoView({ block: 'center', behavior: 'instant' }));
  const top = await scrollTop(page);
  await page.keyboard.press('Enter');
  await item(70).waitFor({ state: 'detached' });
  await page.goBack();
  await expect.poll(() => focused(page)).toBe('Item 70');
  await expect.poll(() => scrollTop(page)).toBe(top);
  await page.reload();
  // After a reload the list starts short again and has to grow past item 70, some 6300 pixels
  // down, before this position exists. Hence the longer timeout.
  await expect.poll(() => scrollTop(page), { timeout: 10_000 }).toBe(top);
});

test('dismissing notifications keeps the focus in the panel, and going back closes what is open', async () => {
  const page = await journey.open('/en/');
  await signIn(page, 'Camille');
  const goToPlan = () => page.locator('.mobile-footer').getByRole('link', { name: 'Plan' }).click();
  await goToPlan();
  await page.getByRole('button', { name: /^Notifications/ }).click();
  const rows = page.locator('.notificationitem');
  // The only time that the test sets the focus. Each Enter below works only if the app has moved
  // the focus to another row's button.
  await rows.first().locator('.dismiss').focus();
  // Waits for each row to go before the next key press: three rows have to become two, then one,
  // then none.
  for (let left = await rows.count(); left > 0; left -= 1) {
    await page.keyboard.press('Enter');
    await expect.poll(() => rows.count(), { timeout: 5000 }).toBe(left - 1);
  }
  // With no row left to take the focus, it has to be on the panel's close button.
  await page.locator('.notifcenter .close:focus').waitFor();
  await page.goBack();
  await page.locator('.notifcenter').waitFor({ state: 'detached' });

  await goToPlan();
  await page.getByRole('button', { name: 'Open the menu' }).click();
  await page.locator('.appmenu.expanded').waitFor();
  await page.goBack();
  await page.locator('.appmenu.expanded').waitFor({ state: 'detached' });
});

test('an event to come counts down, links to its organiser and can be shared', async () => {
  const device = await journey.newDevice();
  const page = await journey.open('/en/content/stay-in-touch', { device });
  const share = await page.getByRole('link', { name: 'Facebook' }).getAttribute('href');
  expect(decodeURIComponent(share ?? '')).toContain(page.url());
  const profile = page.getByRole('link', { name: 'riveneuve_demo' });
  expect(await profile.getAttribute('href')).toBe('https://instagram.com/riveneuve_demo');

  // Taken from the demo data, so that the times below stay right whatever date the event has.
  const start = Date.parse(String(journey.sandbox.platform.events[0]?.detail.startDate));
  const countDown = page.getByRole('timer');
  // A fixed time doesn't run on, so the countdown stays at exactly 12 days, shown as the digits 1
  // and 2. Timers still fire, which lets the page notice the change.
  await device.clock.setFixedTime(start - 12 * 24 * 3600_000);
  await expect.poll(() => countDown.locator('.days .active').allTextContents()).toEqual(['1', '2']);
  expect(await seriousA11yViolations(page)).toEqual([]);
  await device.clock.setFixedTime(start + 3600_000);
  await expect.poll(() => countDown.count()).toBe(0);
});

test.each([phone, desktop])(
  'a carousel starts at its initial slide, centred, without arrows (%o)',
  async (viewport) => {
    const page = await journey.open('/en/content/centred', { viewport });
    // The distance between the middle of the slide and that of the screen: a slide 300 wide at x
    // 50, on a screen 400 wide, gives 0. A slide that has no box yet counts as infinitely far, so
    // that the poll goes on.
    const offCentre = async () => {
      const box = await page.locator('.carousel-track #item-5').boundingBox();
      return box ? Math.abs(box.x + box.width / 2 - viewport.width / 2) : Number.POSITIVE_INFINITY;
    };
    await expect.poll(offCentre, { timeout: 5000 }).toBeLessThan(3);
    expect(await page.locator('.carousel-left, .carousel-right').count()).toBe(0);
  },
);

test('a carousel plays on from its last slides to its first', async () => {
  const page = await journey.open('/en/content/playing', { viewport: desktop });
  // The order matters: the carousel begins at its first position, so waiting for the second one
  // first proves that the first is reached again by playing on.
  for (const name of ['2 / 2', '1 / 2']) {
    await page.locator(`.carousel-dot[aria-label="${name}"][aria-current="true"]`).waitFor();
  }
});

test('a text without a style sheet has space above its headings and between the columns of its tables', async () => {
  const page = await journey.open('/en/content/text');
  const boxOf = (text: string) =>
    page.getByText(text, { exact: true }).evaluate((element) => {
      // A range measures the text itself. The element's own box would include its padding, and so
      // hide the very space that is tested.
      const range = document.createRange();
      range.selectNodeContents(element);
      return range.getBoundingClientRect();
    });
  expect((await boxOf('Prices')).top - (await boxOf('Doors')).bottom).toBeGreaterThan(12);
  expect((await boxOf('Free')).left - (await boxOf('Wednesday')).right).toBeGreaterThan(12);
  // This cell is the first of its row in the markup, but the photo's cell spans into that row, so
  // it still needs space on its left.
  expect((await boxOf('and its text')).left - (await boxOf('A photo')).right).toBeGreaterThan(12);
  // The table asks for no cell padding, and that wish has to be kept.
  expect((await boxOf('and the other')).left - (await boxOf('One half')).right).toBeLessThan(3);
});

test('items without a style sheet are in two columns or one where more would be too narrow', async () => {
  const page = await journey.open('/en/content/columns');
  // Counts the different left edges among the items of each list: items at 0, 200, 0 and 200 are
  // in two columns.
  const columns = () =>
    page
      .locator('.velmar-items')
      .evaluateAll((lists) =>
        lists.map(
          ({ children }) => new Set([...children].map((item) => (item as HTMLElement).offsetLeft)).size,
        ),
      );
  // Each pair holds the default list first and the one that asks for five columns second. The
  // latter gets its five at 1280 pixels, but only two at 768.
  for (const [width, expected] of [
    [390, [1, 2]],
    [768, [3, 2]],
    [1280, [3, 5]],
  ] as const) {
    await page.setViewportSize({ width, height: 800 });
    await expect.poll(columns, { message: `${width} px` }).toEqual(expected);
  }
  // Doubling the root font size makes the items need more room, so even the list that asks for
  // five columns has to fall back to one on a phone.
  await page.addStyleTag({ content: 'html { font-size: 200% }' });
  await page.setViewportSize(phone);
  await expect.poll(columns).toEqual([1, 1]);
});

test('speakers without a layout fill the cells of an organiser’s own grid', async () => {
  const page = await journey.open('/en/content/columns', { viewport: desktop });
  await page.addStyleTag({ content: '.velmar-items { display: grid; grid-template-columns: 1fr 1fr 1fr }' });
  const speaker = await page.locator('#ct-default .speaker-item').first().boundingBox();
  const list = await page.locator('#ct-default .velmar-items').boundingBox();
  // A cell is about a third of the grid, 0.33, less any gap. A speaker narrower than its cell
  // would fall below 0.3, as would a missing one, which counts as 0.
  expect((speaker?.width ?? 0) / (list?.width ?? 0)).toBeGreaterThan(0.3);
});

test('a title with an action is below its picture', async () => {
  const page = await journey.open('/en/content/pictured');
  const picture = await page.locator('.headerpicture').boundingBox();
  const title = await page.getByRole('heading', { name: 'Workshops' }).boundingBox();
  expect(title?.y).toBeGreaterThan(picture?.y ?? 0);
});

test('a title beside its content has a line of its own, and its action the next', async () => {
  const page = await journey.open('/en/content/beside', { viewport: desktop });
  const title = await page.getByRole('heading', { name: 'Workshops' }).boundingBox();
  const actions = await page.locator('.header-actions').boundingBox();
  // Compares with the title's lower edge: a title at 100 that is 40 high needs its actions below
  // 140.
  expect(actions?.y).toBeGreaterThan((title?.y ?? 0) + (title?.height ?? 0));
});

test('a carousel and a growing list have all of the width that their title leaves', async () => {
  const page = await journey.open('/en/content/sideways', { viewport: desktop });
  const item = (index: number) => page.locator(`#ct-right #item-${index}`);
  await item(29).waitFor();
  const shares = await page
    .locator(':is(#ct-left, #ct-right) .bloc-content')
    .evaluateAll((bodies) =>
      bodies.map((body) => body.clientWidth / (body.parentElement as HTMLElement).clientWidth),
    );
  // Taking the smaller share checks both blocs at once: each body must have more than 70% of its
  // parent's width.
  expect(Math.min(...shares)).toBeGreaterThan(0.7);
  // The end of the list lies more than two screens down, so there is still content ahead of the
  // user when scrolling brings in more.
  expect((await page.locator('.list-end').boundingBox())?.y).toBeGreaterThan(2 * desktop.height);
  await item(29).scrollIntoViewIfNeeded();
  await item(40).waitFor();
});

test('two logos leave room for the search on a phone', async () => {
  const templates = journey.sandbox.platform.events[0]?.templates ?? [];
  const look = templates.find(({ tinyUrl }) => tinyUrl === 'visualconfig')?.config as Config;
  const { appHeader } = look;
  // The config is an object of the shared platform and is changed in place. Registered before the
  // change, this puts the old header back even if the test fails.
  onTestFinished(() => void Object.assign(look, { appHeader }));
  // At their natural size two of these logos would need 800 pixels, so they have to shrink to fit
  // beside the search button.
  const logo = "data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg' width='400' height='60'/>";
  look.appHeader = { logo, companylogo: { url: 'https://company.example', logo } };
  const page = await journey.open();
  const search = await page.locator('.searchbtn').boundingBox();
  const company = await page.locator('.company-logo img').boundingBox();
  expect((company?.x ?? 0) + (company?.width ?? 0)).toBeLessThanOrEqual(search?.x ?? 0);
});

// Each pair is a header's start and width in per cent. Only the layouts listed for a viewport are
// compared, so the phone case says nothing of `half` and `large`.
test.each([
  [desktop, { small: [0, 75], half: [50, 50], large: [70, 30], tall: [0, 100], phoneleft: [0, 100] }],
  [phone, { small: [0, 100], tall: [0, 100], phoneleft: [0, 50], phoneright: [50, 50] }],
])('layouts place and size the headers of blocs (%o)', async (viewport, expected) => {
  const page = await journey.open('/en/content/placed', { viewport });
  const headers = page.locator('.dynamiccontentbloc > .bloc-header');
  /** Where each header begins and how wide it is, in per cent of the width around it. */
  const boxes = await headers.evaluateAll((elements) =>
    elements.map((header) => {
      const { offsetLeft, offsetWidth, parentElement, textContent } = header as HTMLElement;
      const around = parentElement as HTMLElement;
      // Rounds to steps of 5%, so that gaps and borders don't matter: 290 of 390 pixels is 14.9
      // twentieths, which becomes 15 and then 75. The subtraction needs both elements to have the
      // same offset parent.
      const inPercent = [offsetLeft - around.offsetLeft, offsetWidth].map(
        (length) => Math.round((20 * length) / around.offsetWidth) * 5,
      );
      return [textContent.trim(), inPercent];
    }),
  );
  expect(Object.fromEntries(boxes)).toMatchObject(expected);
  const tall = await headers.filter({ hasText: 'tall' }).boundingBox();
  // The percentages above cover widths only, so the height of the tall header is checked on its
  // own.
  expect(tall?.height).toBeGreaterThan(viewport.height / 2);
});
