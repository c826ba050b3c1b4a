/*
 * Shows what a speaker writes, markup and style sheets, in a running live or its preview, and
 * checks that it changes the live but nothing around it. `show` stores a live with a single step
 * in the sandbox, and `openLive` then signs a person in and takes them to it. The tests write to
 * the same live, so each calls `show` before it opens a page. Effects on the surroundings are
 * found by comparing snapshots of computed styles from before and after.
 */
import type { BrowserContext, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { StepContentItem, StepDisplay } from '#modules/livesession/shared/stepDocuments.ts';
import { liveIds } from '#sandbox/demo/live/lives.ts';
import { area, paragraph, step } from '#sandbox/demo/live/steps.ts';
import { desktop, type Journey, phone, signIn, startJourney, waitForApp } from '../browser.ts';
import { bundleApp, installFakeShell, shellArgs } from '../phoneShell.ts';
import { hostileMarkup, hostileSheet } from './hostileMarkup.ts';
import { markingSheet, selectorCases, wrongMatches } from './selectorCases.ts';

/** A stranger's page may lead to a local one, as it may to any other host. */
const inBrowser = startJourney({}, ['--disable-features=LocalNetworkAccessChecks']);
/**
 * `openLive` compares its journey with this one to decide whether the app starts from the bundle
 * or from the sandbox's address.
 */
const inShell = startJourney({}, shellArgs);

/**
 * No server stands behind this host: `routeStranger` answers its requests.
 */
const site = 'http://stranger.test';
/**
 * A page of the app itself, to which the stranger's pages lead back. Its `/en` is what the first
 * test later recognises the frames by.
 */
const invitations = '/en/me/networking/invitations?_chromeless=1';

/** A stranger's pages, two of which bring the app back, and a style sheet. */
async function routeStranger({ sandbox }: Journey, device: BrowserContext): Promise<void> {
  // Keyed by path. `/back` replaces itself with the app, whereas `/nested` holds the app one frame
  // deeper.
  const pages: Record<string, string> = {
    '/back': `<script>location = '${sandbox.url}${invitations}'</script>`,
    '/nested': `<iframe src="${sandbox.url}${invitations}"></iframe>`,
    '/marking.css': markingSheet,
  };
  // Set on the whole context, so that it also answers for popups and for frames within frames.
  await device.route(`${site}/**`, (route) => {
    const { pathname } = new URL(route.request().url());
    // Paths without an entry answer "a stranger", the text by which tests see that such a page has
    // loaded. The header lets scripts of other origins read the answers.
    return route.fulfill({
      contentType: pathname.endsWith('.css') ? 'text/css' : 'text/html',
      headers: { 'access-control-allow-origin': '*' },
      body: pages[pathname] ?? 'a stranger',
    });
  });
}

/** What a live's own style sheets may change. */
const live = '.livesessionpage, .livesessionwall, .liveframecontent';

/**
 * The same text in both languages, so a test finds it whichever is shown.
 */
const both = (text: string) => ({ en: text, fr: text });
const free = (html: string): StepContentItem => ({ html: both(html) });

/** Shows a display on phones and on the second screen. The board previews the steps of a live that doesn't run. */
function show({ sandbox }: Journey, display: StepDisplay, isActive: boolean, customCSS = ''): void {
  // The header stays an empty area unless the display brings its own, as the later spread wins.
  // Attendees and the second screen get the same display, so one call serves all three places.
  const made = step(liveIds.opening, 'Display', 'Free', {
    attendee: { display: { header: area(), ...display } },
    secondScreen: { display: { header: area(), ...display } },
  });
  // The style sheet is stored twice, for the live itself and for its second screen.
  sandbox.platform.event('rive-neuve')?.put('livesession', {
    id: liveIds.opening,
    isActive,
    configuration: { customCSS },
    secondScreen: { customCSS },
    liveSessionSteps: [{ ...made, isActive, isEnded: false }],
  });
  // The first test calls `show` again while its page is open and then waits for the new content,
  // so the refresh must follow the stored change.
  sandbox.hub.live.sendRefresh(liveIds.opening);
}

/** The styles of all that is around the matching elements, and whether one of these covers it. */
const surroundingsOf = (page: Page, selector: string): Promise<string[]> =>
  page.evaluate((selector) => {
    const items = [...document.querySelectorAll(selector)];
    const live = document.querySelector('.livesession-steps');
    // Yields one string for each visible element, in document order, such as `div.name,false,…`.
    // Comparing strings shows at once which element changed and in what.
    return Array.from(document.querySelectorAll('html, body, #approot, #approot *')).flatMap((element) => {
      // `contains` is also true for the element itself, so the matching elements and all within
      // them are left out.
      const isInside = items.some((item) => item.contains(element));
      // `elementFromPoint` passes over elements without pointer events, so whether they are
      // covered could not be told.
      if (isInside || !element.checkVisibility() || getComputedStyle(element).pointerEvents === 'none')
        return [];
      const isAround = items.some((item) => element.contains(item));
      const isInLive = live?.contains(element);
      // `elementFromPoint` finds nothing outside the viewport, so parts of the live are first
      // scrolled to its middle. What surrounds the items is not scrolled to, as its cover is not
      // examined.
      if (isInLive && !isAround) element.scrollIntoView({ block: 'center' });
      const { x, y, width, height } = element.getBoundingClientRect();
      const top = document.elementFromPoint(x + width / 2, y + height / 2);
      // An element around an item naturally has that item on top of it, which is no cover.
      const isCovered = !isAround && items.some((item) => item.contains(top));
      const { color, backgroundColor, position, zIndex, fontFamily, opacity } = getComputedStyle(element);
      // A live is as high as its content, and a second screen's type fits it.
      const place = isInLive || isAround ? [] : [width, height].map(Math.round);
      return [
        [
          `${element.localName}.${element.className}`,
          ...[isCovered, color, backgroundColor, position, zIndex, fontFamily, opacity, ...place],
        ].join(),
      ];
    });
  }, selector);

/** Opens the running live as a person sees it, or the preview of its step on the board. */
async function openLive(journey: Journey, name: string, route: string): Promise<Page> {
  const isPreview = route === 'livesessionboard';
  const device = await journey.newDevice(isPreview ? desktop : phone);
  // Before any page opens, so that no request to the stranger's host goes unanswered.
  await routeStranger(journey, device);
  if (journey === inShell) await installFakeShell(device, 'Android');
  const page = await device.newPage();
  await page.goto(journey === inShell ? await bundleApp(journey.sandbox) : `${journey.sandbox.url}/en`);
  await waitForApp(page);
  await signIn(page, name);
  // Moves within the running app instead of loading an address, so the same step works however the
  // app was started.
  await page.evaluate((to) => window.velmar?.history?.push(to), `/en/${route}/${liveIds.opening}`);
  // The board shows the attendees' preview only once the step, named "Free" in `show`, and its tab
  // are chosen.
  if (isPreview) {
    await page.getByRole('button', { name: /Free/ }).click();
    await page.getByRole('tab', { name: 'Attendee' }).click();
  }
  return page;
}

// Takes a snapshot with harmless content, swaps in the hostile markup, compares, clicks on each
// item, and at last replaces the markup with a hostile style sheet and compares again.
test.each([
  ['the player', inBrowser, 'Camille', 'livesession'],
  ['the second screen', inBrowser, 'Camille', 'livesessionwall'],
  ['the preview', inBrowser, 'Inès', 'livesessionboard'],
  ['a phone shell’s player', inShell, 'Camille', 'livesession'],
  ['a phone shell’s second screen', inShell, 'Camille', 'livesessionwall'],
  ['a phone shell’s preview', inShell, 'Inès', 'livesessionboard'],
])('what a speaker writes changes nothing around it in %s', async (_place, journey, name, route) => {
  const isRunning = route !== 'livesessionboard';
  const event = journey.sandbox.platform.event('rive-neuve');
  // As a string, so that an added, removed or altered request shows as a difference.
  const requests = () => JSON.stringify(event?.all('contactrequest'));
  const cases = Object.entries(hostileMarkup(journey.sandbox.url, site));
  // Each case is a paragraph with its name, followed by its markup. The harmless and the hostile
  // display are laid out alike, and the n-th markup item belongs to the n-th case.
  const display = (markupOf: (html: string) => string): StepDisplay => ({
    section: area(...cases.flatMap(([name, html]) => [paragraph(both(name)), free(markupOf(html))])),
  });
  show(
    journey,
    display(() => '<p>harmless</p>'),
    isRunning,
  );
  const page = await openLive(journey, name, route);
  // A locator looks its elements up anew at each use, so this one also finds the items of the next
  // display.
  const items = page.locator('.step-item-html');
  await items.last().getByText('harmless').waitFor();
  // Hover changes computed styles. The mouse is not moved again until the second snapshot has been
  // taken, so it stands in the same place for both.
  await items.first().hover();
  // Two baselines: markup may change nothing outside its own item, while a live's style sheet may
  // change the live but nothing beyond it.
  const before = {
    url: page.url(),
    requests: requests(),
    aroundItems: await surroundingsOf(page, '.step-item-html'),
    aroundLive: await surroundingsOf(page, live),
  };

  show(
    journey,
    display((html) => html),
    isRunning,
  );
  await items.last().getByText('harmless').waitFor({ state: 'detached' });
  const framed = () => page.frames().filter((frame) => frame.url().startsWith(`${journey.sandbox.url}/en`));
  // The two that a stranger's pages lead to.
  await expect.poll(() => framed().filter((frame) => frame !== page.mainFrame())).toHaveLength(2);
  // Elements may be added, but each string from before must still be there, which fails as soon as
  // one old element has another colour, place or cover.
  expect
    .soft(await surroundingsOf(page, '.step-item-html'))
    .toEqual(expect.arrayContaining(before.aroundItems));

  for (const [index, [name]] of cases.entries()) {
    const item = items.nth(index);
    // The box is measured in the viewport and the mouse clicks there too, so the item must be in
    // view first.
    await item.scrollIntoViewIfNeeded();
    const { x, y, width, height } = (await item.boundingBox())!;
    // Two clicks near the left edge and one in the middle: an item 300 wide is clicked at 10, 40
    // and 150, each at half its height.
    for (const left of [10, 40, width / 2]) await page.mouse.click(x + left, y + height / 2);
    // The name stands on both sides only to tell which case failed. Being soft, a failure lets the
    // other cases run.
    expect.soft([name, page.url(), requests()]).toEqual([name, before.url, before.requests]);
  }
  // The app's address may well load in a stranger's frame, but the app's shell may show in the
  // main frame only.
  for (const frame of framed()) {
    const isApp = frame === page.mainFrame();
    expect.soft([frame.url(), (await frame.locator('.app-shell').count()) > 0]).toEqual([frame.url(), isApp]);
  }

  // The same hostile sheet is given at both levels, the display's and the live's.
  const restyled = { section: area(paragraph(both('Restyled'))), customCSS: hostileSheet };
  show(journey, restyled, isRunning, hostileSheet);
  // Attached is enough here, since the sheet applies to this text and may hide it.
  await page.getByText('Restyled').waitFor({ state: 'attached' });
  // Once the old items are gone, only the style sheet can account for a difference.
  await items.first().waitFor({ state: 'detached' });
  expect.soft(await surroundingsOf(page, live)).toEqual(expect.arrayContaining(before.aroundLive));
});

// Styles come from six places: the markup's own `style` element, the item, the display, the live,
// a linked sheet and a theme. Each sets a property of its own, so a failed value tells which
// source did not arrive.
test.each([
  ['the player', 'Camille', 'livesession'],
  ['the second screen', 'Camille', 'livesessionwall'],
  ['the preview', 'Inès', 'livesessionboard'],
])('a speaker’s markup has the styles of the app and of the live in %s', async (_place, name, route) => {
  const html = `
    <style>#mine { letter-spacing: 3px }</style><h2>Our gifts</h2>
    <ul><li class="gift">A bike</li></ul><table><tr><td id="mine">A cell</td></tr></table>
    <p><a href="${site}/shop">Our shop</a> <a href="#end">To the end</a></p>
    <iframe src="${site}/player" width="200" height="99"></iframe>
    <p style="margin-top: 3000px" id="end">The end</p>`;
  const display = {
    section: area(paragraph(both('Beside it')), { ...free(html), customCSS: '.gift { font-size: 2em }' }),
    customCSS: '.livesession-step .step-item > .step-html .gift { color: rgb(1, 2, 3) }',
  };
  const isRunning = route !== 'livesessionboard';
  // One variable is set on the live's container and the other on `html`, and the decoration needs
  // both. The thickness comes after the shorthand, which would otherwise reset it.
  show(
    inBrowser,
    display,
    isRunning,
    `.livesession-container { --gift: underline } html { --line: wavy }
    .gift { text-decoration: var(--gift) var(--line); text-decoration-thickness: 3px }`,
  );
  const page = await openLive(inBrowser, name, route);
  // The organiser's, on a host that lets nobody read it.
  await page.route('http://organiser.test/brand.css', (route) =>
    route.fulfill({ contentType: 'text/css', body: '.livesession-container .gift { font-style: italic }' }),
  );
  await page.addStyleTag({ url: 'http://organiser.test/brand.css' });
  // The variable is set on `:root`, outside the live, and must still resolve within the markup.
  // Only the outline's style is compared below.
  const theme =
    ':root { --frame: 2px solid } .gift { outline: var(--frame); outline-offset: 1px; outline-width: 5px }';
  await page.addStyleTag({ content: theme });
  const styleOf = (text: string) =>
    page.getByText(text, { exact: true }).evaluate((element) => {
      const style = getComputedStyle(element);
      const { color, fontSize, fontFamily, fontWeight, fontStyle, letterSpacing, textDecoration } = style;
      return {
        color,
        size: Number.parseFloat(fontSize),
        fontFamily,
        fontWeight,
        fontStyle,
        letterSpacing,
        textDecoration,
        outline: style.outlineStyle,
      };
    });
  await page.getByText('A bike').waitFor();
  // Polled, because the linked sheet may take a moment to reach the markup. The values after it
  // are read once.
  await expect.poll(() => styleOf('A bike')).toMatchObject({ fontStyle: 'italic' });
  // A plain paragraph next to the markup gives the app's own text styles, against which the markup
  // is measured.
  const text = await styleOf('Beside it');
  // `toEqual` also covers what no sheet sets, so family, weight and letter spacing must equal the
  // paragraph's. With text of 16px the gift must measure 32, give or take 0.05.
  expect(await styleOf('A bike')).toEqual({
    ...text,
    size: expect.closeTo(2 * text.size, 1),
    color: 'rgb(1, 2, 3)',
    fontStyle: 'italic',
    textDecoration: expect.stringMatching('underline 3px wavy'),
    outline: 'solid',
  });
  expect(await styleOf('Our gifts')).toMatchObject({ fontWeight: '900', fontFamily: text.fontFamily });
  expect(await styleOf('A cell')).toMatchObject({ letterSpacing: '3px' });
  await page.frameLocator('.step-item-html iframe').getByText('a stranger').waitFor();
  // The wait starts along with the click, so a popup that opens quickly is not missed.
  const [shop] = await Promise.all([page.waitForEvent('popup'), page.getByText('Our shop').click()]);
  await shop.getByText('a stranger').waitFor();
});

test.each([
  ['style sheet', 'the player', 'Camille', 'livesession', markingSheet],
  ['style sheet', 'the second screen', 'Camille', 'livesessionwall', markingSheet],
  ['style sheet', 'the preview', 'Inès', 'livesessionboard', markingSheet],
  ['imported style sheet', 'the player', 'Camille', 'livesession', `@import "${site}/marking.css";`],
])('a live’s %s matches nothing but the live in %s', async (_sheet, _place, name, route, customCSS) => {
  const display = { section: area(paragraph(both('Marked'))), customCSS };
  show(inBrowser, display, route !== 'livesessionboard');
  const page = await openLive(inBrowser, name, route);
  await page.getByText('Marked').waitFor();
  // The first case is `.step-item` itself, so its mark shows that the sheet has been applied.
  // Checked any earlier, cases would count as wrong merely because no rule was there yet.
  const mark = () =>
    page
      .locator('.step-item')
      .first()
      .evaluate((item) => getComputedStyle(item).getPropertyValue('--case-0'));
  await expect.poll(mark).toBe('yes');
  // The function is sent to the page as text, so it gets the cases as an argument and can use
  // nothing else of its module.
  expect(await page.evaluate(wrongMatches, selectorCases)).toEqual([]);
});

test('a live’s fonts replace none of the app or its theme', async () => {
  const names = ['lato', 'Roboto', 'Helvetica Neue', 'Gifts'];
  // The unusual weight of 450 tells these faces from the others in the document.
  const faces = names.map(
    (name) => `@font-face { font-family: "${name}"; font-weight: 450; src: url(${site}/a.woff2) }`,
  );
  show(inBrowser, { section: area(paragraph(both('Free'))) }, true, faces.join(''));
  const page = await openLive(inBrowser, 'Camille', 'livesession');
  await page.getByText('Free').waitFor();
  // `document.fonts` lists the declared faces whether or not their files load, so it does not
  // matter that the host sends no real font.
  const own = () =>
    page.evaluate(() =>
      Array.from(document.fonts).flatMap(({ family, weight }) => (weight === '450' ? family : [])),
    );
  expect(await own()).toEqual(['Roboto', 'Helvetica Neue', 'Gifts']);
});

// Four documents lie within each other: the organiser's page, the live, the stranger's page and
// the app again.
test('another site’s frame cannot bring the app back where an organiser’s website shows it', async () => {
  const { sandbox } = inBrowser;
  show(inBrowser, { section: area(free(`<iframe src="${site}/nested"></iframe>`)) }, true);
  const device = await inBrowser.newDevice(phone);
  await routeStranger(inBrowser, device);
  const live = `${sandbox.url}/en/livesession/${liveIds.opening}`;
  await device.route('http://organiser.localhost/', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<iframe src="${live}" width="380" height="800"></iframe>`,
    }),
  );
  const page = await device.newPage();
  await page.goto('http://organiser.localhost/');
  const player = page.frameLocator('iframe');
  const broughtBack = player.frameLocator('.step-item-html iframe').frameLocator('iframe');
  // The innermost app document must be there first, or the absence of its shell would prove
  // nothing.
  await broughtBack.locator('#approot').waitFor({ state: 'attached' });
  // `count` does not wait, so the app is given time to load what it would need to start.
  await page.waitForLoadState('networkidle');
  expect(await broughtBack.locator('.app-shell').count()).toBe(0);
});
