/*
 * Drives the frame around the app's pages in a real browser: menu, notifications, footer tabs,
 * consent bar, header, history and scroll positions. Tests open a page through the one journey and
 * then act through small locator helpers, which look the element up anew at each use and so can be
 * made before it exists. Tests that need other event data change the sandbox's platform in place
 * before they open their page, and register the undo with onTestFinished so that later tests get
 * the old data back.
 */
import { setTimeout as delay } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import type { EventDetail } from '#app/types/records.ts';
import { ines } from '#sandbox/demo/people.ts';
import { seriousA11yViolations } from './accessibility.ts';
import { desktop, phone, signIn, signInFromPrompt, startJourney, waitForApp } from './browser.ts';
import { installFakeShell } from './phoneShell.ts';

const journey = startJourney({ motion: true });

/**
 * The class is part of the lookup, so waiting for the detached state also ends when the menu stays
 * in the document but loses its expanded class.
 */
const menu = (page: Page) => page.locator('.appmenu.expanded');
const panel = (page: Page) => page.locator('.notifcenter');
const path = (page: Page) => new URL(page.url()).pathname;

/** The link of a menu or a bar. */
const link = (page: Page, bar: string, name: string) =>
  page.locator(bar).getByRole('link', { name, exact: true });

/**
 * Playwright's touchscreen can only tap, so the swipe is sent as raw touch events over the
 * DevTools protocol, which ties this helper to Chromium. The finger stays at y = 400, so whatever
 * should react must cover that height.
 */
async function swipe(page: Page, from: number, to: number): Promise<void> {
  const browser = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', { x: from, y: 400 });
  for (let step = 1; step <= 5; step += 1) {
    // Five equal moves make a drag out of what would otherwise be a jump. From 300 to 120, the
    // finger passes 264, 228, 192 and 156 before it arrives at 120.
    await touch('touchMove', { x: from + ((to - from) * step) / 5, y: 400 });
  }
  // The protocol wants an empty list of points when the last finger is lifted, which is what the
  // rest parameter yields here.
  await touch('touchEnd');
}

test('the menu opens with a tap, and closes with a swipe, a tap beside it or on one of its links', async () => {
  const page = await journey.open();
  const burger = page.getByRole('button', { name: 'Open the menu' });
  // The link has to come last: following it leaves the start page, and the check after the loop
  // expects the speakers it leads to.
  const close = [
    () => swipe(page, 300, 120),
    () => page.touchscreen.tap(380, 400),
    () => link(page, '.appmenu', 'Speakers').tap(),
  ];
  for (const closeIt of close) {
    await burger.tap();
    await menu(page).waitFor();
    await closeIt();
    // The next round taps the same button, so it must not start while the menu of this round is
    // still open.
    await menu(page).waitFor({ state: 'detached' });
  }
  await page.locator('.allspeakerspage').waitFor();
});

test('the menu opens from the keyboard, and Esc leads back to its button', async () => {
  const page = await journey.open('/', { viewport: desktop, locale: 'fr-FR' });
  const focused = () => page.evaluate(() => document.activeElement?.textContent);
  // A single Tab from a freshly opened page has to reach the menu's button. Anything focusable
  // placed before it breaks this test.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await menu(page).waitFor();
  // Opening the menu must also move the focus into it. The path names no language, so the French
  // label goes with the locale set above.
  expect(await focused()).toBe('Accueil');
  await page.keyboard.press('Escape');
  await menu(page).waitFor({ state: 'detached' });
  expect(await page.evaluate(() => document.activeElement?.id)).toBe('burger-menu');
});

test.each([
  [1023, 1],
  [1024, 0],
])('a window of %i px has %i footers', async (width, footers) => {
  const page = await journey.open('/', { viewport: { width, height: 800 } });
  // Counting doesn't wait for elements, so this relies on the page being drawn when open returns.
  // The two rows sit on either side of the limit: 1023 px still has the footer, 1024 px has none.
  expect(await page.locator('.mobile-footer').count()).toBe(footers);
});

test('on a phone with a bar at the bottom of its screen, no strip parts a page’s actions from the tabs', async () => {
  const page = await journey.open('/en');
  await signIn(page, 'Camille');
  await page.goto(`${journey.sandbox.url}/en/attendee/${ines}`);
  await page.locator('.entityactions').waitFor();
  // A desktop browser reports no inset at the bottom of the screen, so the variable is set by
  // hand. The important flag lets it win over the app's ordinary declarations.
  await page.addStyleTag({ content: ':root { --safe-bottom: 34px !important }' });
  const edges = () =>
    page.evaluate(() => {
      const [actions, tabs] = ['.entityactions', '.mobile-footer'].map((name) =>
        document.querySelector(name)?.getBoundingClientRect(),
      );
      // Two gaps in pixels: from the actions down to the tabs, and from the tabs down to the
      // window's edge. A strip of 34 px above the tabs would give [34, 0]. A missing element
      // counts as 0, which leaves the other one's full coordinate as the gap and so can't pass for
      // a match.
      return [(tabs?.top ?? 0) - (actions?.bottom ?? 0), innerHeight - (tabs?.bottom ?? 0)];
    });
  await expect.poll(edges).toEqual([0, 0]);
});

test('a user who signs in from a prompt stays on the page and gets their notifications', async () => {
  const page = await journey.open('/en/contacts');
  // The wait starts before the tap and is awaited after it, since the window could open before a
  // later listener is in place.
  const popup = page.waitForEvent('popup');
  await page.locator('.requireconnexionpage').getByRole('button').tap();
  await (await popup).getByRole('button', { name: 'Camille' }).click();
  await page.getByRole('button', { name: 'Notifications 3' }).tap();
  expect(path(page)).toBe('/en/contacts');
  await panel(page).getByText('contact').tap();
  await panel(page).waitFor({ state: 'detached' });
  expect(path(page)).toBe('/en/me/networking/invitations');
  // Following one notification has used it up, so the count on the bell drops from 3 to 2.
  await page.getByRole('button', { name: 'Notifications 2' }).waitFor();
  expect(await seriousA11yViolations(page)).toEqual([]);
});

test('the phone’s back button closes what is open, then goes back, and never leaves the app', async () => {
  const device = await journey.newDevice();
  await installFakeShell(device, 'iOS', 'http:');
  const page = await journey.open('/', { device });
  // The test sends the event with which a phone shell reports its back button and leaves the
  // browser's history alone, so each step back below has to come from the app's own listener.
  const back = () =>
    page.evaluate(() => document.dispatchEvent(new Event('backbutton', { cancelable: true })));
  // While one page replaces another, both can be in the document. Leaving out the one on its way
  // out keeps the locator from matching a page the user has already left.
  const sessions = page.locator('.allsessionspage:not(.pagestransition-exit)');

  await signIn(page, 'Camille');
  const bell = page.getByRole('button', { name: /^Notifications/ });
  await link(page, '.mobile-footer', 'Programme').tap();
  await sessions.waitFor();

  await bell.tap();
  await panel(page).waitFor();
  await back();
  await panel(page).waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Open the menu' }).tap();
  await menu(page).waitFor();
  await back();
  await menu(page).waitFor({ state: 'detached' });
  // Two presses have closed the panel and the menu and nothing more, so the programme must still
  // be there. The third one leaves it.
  await sessions.waitFor();
  await back();
  await sessions.waitFor({ state: 'detached' });
  // The start page has nothing before it within the app, so this press must leave the home page
  // standing.
  await back();
  await page.locator('.homepage').waitFor();
});

// In the second row the journey starts on the programme itself, so tapping its tab must add no
// history entry. What lies before it is the blank page of a new tab.
test.each([
  ['from the home page', '/en', '.homepage'],
  ['from another website', '/en/sessions', undefined],
])('a user who came %s goes back there once nothing is open', async (_from, start, before) => {
  const page = await journey.open(start);
  await signIn(page, 'Camille');
  await link(page, '.mobile-footer', 'Programme').tap();
  const filters = page.locator('.modalfilters');
  const days = page.locator('.tabheader-navbar-popover .selected');
  // Each round opens one thing and goes back once. That must close it and keep the path, so an
  // open panel has to take up a step of the history of its own.
  for (const [opener, panelOf] of [
    [page.getByRole('button', { name: 'Filter' }), filters],
    [page.locator('.entitylist-pageheader .currentgroup'), days],
    [page.getByRole('button', { name: /^Notifications/ }), panel(page)],
    [page.getByRole('button', { name: 'Open the menu' }), menu(page)],
  ] as const) {
    await opener.tap();
    await panelOf.waitFor();
    await page.goBack();
    await panelOf.waitFor({ state: 'detached' });
    expect(path(page)).toBe('/en/sessions');
  }

  // Neither a filter nor a reload nor a link leaves a trace of what was open.
  await page.getByRole('button', { name: 'Filter' }).tap();
  await filters.getByText('Water in the city').tap();
  await page.waitForURL('**theme=water**');
  await page.reload();
  await waitForApp(page);
  await page.getByRole('button', { name: 'Open the menu' }).tap();
  await link(page, '.appmenu', 'Speakers').tap();
  await page.locator('.allspeakerspage').waitFor();
  // A single step back from the speakers must reach the filtered programme, so the menu that was
  // open in between may not have left an entry.
  await page.goBack();
  await page.waitForURL('**/en/sessions?**theme=water**');
  await page.locator('.allsessionspage:not(.pagestransition-exit)').waitFor();
  // The next step already leaves the programme. Had choosing the filter added an entry, this would
  // land on the unfiltered list instead.
  await page.goBack();
  if (before) await page.locator(before).waitFor();
  else await page.waitForURL('about:blank');
});

test('what has closed on the first page cancels no reload, and leaves no dead press of Back', async () => {
  const page = await journey.open('/en/sessions');
  const entries = () => page.evaluate(() => history.length);
  const before = await entries();
  // Registered after the first load, so it slows down the reload alone. The 300 ms keep the reload
  // pending while the menu is still closing, and a step through the history at that moment could
  // cancel it.
  await page.route('**/en/sessions', async (route) => {
    await delay(300);
    await route.continue();
  });
  await page.getByRole('button', { name: 'Open the menu' }).tap();
  await menu(page).waitFor();
  await page.touchscreen.tap(380, 400);
  await page.reload();
  await waitForApp(page);
  await page.getByRole('button', { name: 'Open the menu' }).tap();
  await link(page, '.appmenu', 'Speakers').tap();
  await page.locator('.allspeakerspage').waitFor();
  // Two openings of the menu, one reload and one link may lengthen the history by the speakers'
  // entry and nothing else.
  expect(await entries()).toBe(before + 1);
});

test.each(['top', 'bottom'])(
  'a consent bar at the %s leaves the whole menu within reach',
  async (position) => {
    const { configuration } = journey.sandbox.platform.events[0]!.detail as Partial<EventDetail>;
    const companion = configuration?.companion ?? {};
    const { cookiesWarning } = companion;
    // Puts the earlier value back on the same object, because the setting is changed in place on
    // the shared platform.
    onTestFinished(() => void Object.assign(companion, { cookiesWarning }));
    companion.cookiesWarning = { enabled: true, position };
    const page = await journey.open('/en');
    await page.locator('.cookiebar').waitFor();
    await page.getByRole('button', { name: 'Open the menu' }).tap();
    // A trial tap does the usual checks, including whether the link itself would receive the tap,
    // but doesn't follow it. A consent bar lying over the last link makes it fail.
    await menu(page).getByRole('link').last().tap({ trial: true });
  },
);

test('a long title in the place of a logo leaves the header’s links their room', async () => {
  const change = (name: string, config: object) => {
    const template = journey.sandbox.platform.events[0]!.templates.find(({ tinyUrl }) => tinyUrl === name)!;
    const original = { config: template.config };
    onTestFinished(() => void Object.assign(template, original));
    // The config is replaced by a merged copy, so the original object stays intact and can simply
    // be put back. The merge is shallow: a given metadata replaces the whole former metadata.
    Object.assign(template, { config: { ...template.config, ...config } });
  };
  change('visualconfig', { appHeader: {} });
  // 27 characters nine times over make a title of 243 characters, far wider than the header.
  change('home', { metadata: { title: { en: 'The assembly of the mayors '.repeat(9) } } });
  const page = await journey.open('/en', { viewport: desktop });
  await page.locator('.pagetitle > .title').getByText('The assembly').waitFor();
  // The width of the links that is cut off: content 500 px wide in a box of 420 px would give 80,
  // and 0 means that they all fit.
  const hiddenWidth = page
    .locator('.pagetitle .links-list')
    .evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth);
  expect(await hiddenWidth).toBe(0);
});

test('a page restores its scroll position after going back and after a reload', async () => {
  const page = await journey.open('/en/sessions');
  const sessions = page.locator('.allsessionspage:not(.pagestransition-exit)');
  const top = () => sessions.evaluate(({ scrollTop }) => scrollTop);
  // An empty list is too short to be scrolled to 900, so its items must be there first.
  await sessions.locator('.session-item.show').first().waitFor();
  await sessions.evaluate((element) => element.scrollTo(0, 900));
  await link(page, '.mobile-footer', 'Exhibitors').tap();
  await page.locator('.allexhibitorspage').waitFor();
  // The reload on the other page drops what the scripts hold in memory, so the position has to be
  // kept somewhere that outlives them.
  await page.reload();
  await page.locator('.allexhibitorspage').waitFor();
  await page.goBack();
  await expect.poll(top).toBe(900);
  await page.reload();
  await expect.poll(top).toBe(900);
});

test('a list on whose page the user has logged in keeps its place', async () => {
  const page = await journey.open('/en/attendees');
  await signInFromPrompt(page, 'Camille');
  const list = page.locator('.app-page:not(.pagestransition-exit):has(.entitylist)');
  await list.evaluate((element) => element.scrollTo(0, 300));
  await link(page, '.mobile-footer', 'Exhibitors').tap();
  await page.locator('.allexhibitorspage').waitFor();
  await page.goBack();
  await expect.poll(() => list.evaluate(({ scrollTop }) => scrollTop)).toBe(300);
});

test.each([
  ['en', phone],
  ['fr', desktop],
])('the shell has no serious accessibility violations (%s, %o)', async (language, viewport) => {
  const page = await journey.open(`/${language}/sessions`, { viewport });
  expect(await seriousA11yViolations(page)).toEqual([]);
  // Found by its id, because the button's label differs between the two languages.
  await page.locator('#burger-menu').click();
  await menu(page).waitFor();
  expect(await seriousA11yViolations(page)).toEqual([]);
});

test.each([
  ['no configuration', null],
  [
    'a menu that is no list',
    { blocs: [{ id: 'b', content: [{ id: 'c', type: 'menuitems', properties: { items: 7 } }] }] },
  ],
])('header, footers and menu with %s leave the page and the sign-in usable', async (_fault, config) => {
  const menus = journey.sandbox.platform.events[0]!.templates.filter(
    ({ contentType }) => contentType === 'menu',
  );
  // Header, footers and menu are templates of the same content type, so this breaks them together,
  // with one undo for each.
  for (const template of menus) {
    const original = { config: template.config };
    onTestFinished(() => void Object.assign(template, original));
    Object.assign(template, { config });
  }
  const page = await journey.open();
  await page.getByRole('heading', { name: 'Highlights of the day' }).waitFor();
  // The page opens at a size that otherwise has a footer, so its absence comes from the broken
  // configuration.
  expect(await page.locator('.mobile-footer').count()).toBe(0);
  await page.getByRole('button', { name: 'Open the menu' }).click();
  await page.getByRole('button', { name: 'Log in' }).waitFor();
});
