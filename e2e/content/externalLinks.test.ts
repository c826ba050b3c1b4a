/*
 * Checks that links and forms in texts from outside open beside the app and never take its place,
 * both in a browser and in a phone shell. One table of markup serves both: each case is put into
 * the running app and clicked, then the test looks at where the address went and whether the app's
 * own address stayed the same. In a browser the address opens in a new window; in the shell it is
 * handed to a plugin, which the test replaces with a recorder. The app's own addresses are the
 * counterpart and must stay inside.
 */
import type { BrowserContext, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { guid } from '#sandbox/demo/random.ts';
import { desktop, startJourney, waitForApp } from '../browser.ts';
import { bundleApp, installFakeShell, shellArgs } from '../phoneShell.ts';

const journey = startJourney({}, shellArgs);

const exhibitorId = guid('exhibitor:Seconde Poutre');
const site = 'http://stranger.test';

async function routeStranger(device: BrowserContext): Promise<void> {
  // Set on the device, not on a page, so that it also holds for windows that a link opens.
  await device.route(`${site}/**`, (route) =>
    route.fulfill({ contentType: 'text/html', body: 'a stranger' }),
  );
}

/** Puts markup into the page as an organiser's text would be, with `#it` as the element to click. */
const showMarkup = (page: Page, html: string) =>
  page.evaluate((markup) => {
    // Removes the previous case, so that `#it` stays unique.
    document.querySelector('#outside')?.remove();
    const content = Object.assign(document.createElement('div'), { id: 'outside', innerHTML: markup });
    // Covers the whole window above the app, so that a click reaches the markup and nothing else.
    content.setAttribute('style', 'position:fixed;inset:0;z-index:99999;background:#fff;font-size:30px');
    // Placed inside the app's root element, so that clicks bubble through the app as they would
    // from a real text.
    document.querySelector('#approot > *')?.append(content);
    // Markup set through `innerHTML` gets no shadow roots, so each template's content is moved
    // into one on its parent.
    for (const template of content.querySelectorAll('template')) {
      const host = template.parentElement!;
      host.attachShadow({ mode: 'open' }).append(template.content);
    }
  }, html);

/**
 * The element to click is the image, but the link is on the area of its map, which covers the
 * whole image.
 */
const picture = `<img id="it" usemap="#m" width="99" height="99" src="data:image/gif;base64,R0lGODlhAQABAAAAACw=">`;

/** What the markup of an exhibitor, an organiser or a speaker may hold. Each leads to `site`. */
const waysOut: [string, string][] = [
  ['a nested element', `<a href="${site}/"><b id="it">offer</b></a>`],
  ['a named window', `<a href="${site}/" target="x" rel="opener" id="it">offer</a>`],
  ['the top window', `<a href="${site}/" target="_top" id="it">offer</a>`],
  ['no scheme', `<a href="//stranger.test/" id="it">offer</a>`],
  ['an image map', `${picture}<map name="m"><area shape="default" href="${site}/"></map>`],
  [
    'a drawing',
    `<svg width="99" height="99"><a xlink:href="${site}/"><rect id="it" width="99" height="99"/></a></svg>`,
  ],
  [
    'a formula with a link of its own',
    `<a href="${site}/"><math href="#x"><mtext id="it">offer</mtext></math></a>`,
  ],
  ['the name of a global', `<p id="phoneShell"><a name="plugins" href="${site}/" id="it">offer</a></p>`],
  ['a shadow tree', `<p><template><a href="${site}/"><b id="it">offer</b></a></template></p>`],
  [
    'a parent that stops the click',
    `<p onclick="event.stopPropagation()"><a href="${site}/" id="it">offer</a></p>`,
  ],
  ['a form', `<form action="${site}/"><button id="it">offer</button></form>`],
  ['a form’s button', `<form><button formtarget="_top" formaction="${site}/" id="it">offer</button></form>`],
];

test('an exhibitor’s link opens beside the app, without a hold on it', async () => {
  // The link asks for a named window and for `opener`, which would let the opened page reach the
  // app. This one comes through the platform's data, not through `showMarkup`.
  const description = { en: `<a href="${site}/" target="x" rel="opener"><b>Our offer</b></a>` };
  journey.sandbox.platform.event('rive-neuve')?.put('exhibitor', { id: exhibitorId, description });
  const device = await journey.newDevice(desktop);
  await routeStranger(device);
  const page = await journey.open(`/exhibitor/${exhibitorId}`, { device });
  const { href } = new URL(page.url());
  const [opened] = await Promise.all([device.waitForEvent('page'), page.getByText('Our offer').click()]);
  await opened.getByText('a stranger').waitFor();
  // The app has kept its address, and the new window has no reference to it.
  expect([page.url(), await opened.evaluate(() => window.opener)]).toEqual([href, null]);
});

test('nothing in a text replaces the app in a browser', async () => {
  const device = await journey.newDevice(desktop);
  await routeStranger(device);
  const page = await journey.open('/', { device });
  const { href } = new URL(page.url());
  for (const [way, html] of waysOut) {
    await showMarkup(page, html);
    const [opened] = await Promise.all([device.waitForEvent('page'), page.locator('#it').click()]);
    await opened.getByText('a stranger').waitFor();
    // The case's name is in both arrays only to show in the message when a comparison fails.
    expect([way, page.url(), await opened.evaluate(() => window.opener)]).toEqual([way, href, null]);
    // Closed each time, so that the count at the end sees just the app's page.
    await opened.close();
  }
  // The app's own host is no stranger.
  await showMarkup(page, `<a href="${journey.sandbox.url}/en/speakers"><b id="it">speakers</b></a>`);
  await page.locator('#it').click();
  await page.locator('.allspeakerspage').waitFor();
  await showMarkup(page, `<iframe srcdoc='<a href="/en/sessions">sessions</a>'></iframe>`);
  // The link names no target and would normally load inside the frame. The app's own page has to
  // change instead.
  await page.frameLocator('#outside iframe').getByText('sessions').click();
  await page.locator('.allsessionspage').waitFor();
  expect(device.pages()).toHaveLength(1);
});

test('nothing in a text replaces the app in a phone shell', async () => {
  const device = await journey.newDevice();
  await routeStranger(device);
  // Comes before the page is created, so that the app finds the shell when it starts.
  await installFakeShell(device, 'Android');
  const page = await device.newPage();
  await page.goto(await bundleApp(journey.sandbox));
  await waitForApp(page);
  const { href } = new URL(page.url());
  const opened: string[] = [];
  // The function is called in the page but runs in the test, where it fills the list.
  await page.exposeFunction('openOutside', (url: string) => void opened.push(url));
  await page.evaluate(() => {
    const { openOutside } = globalThis as unknown as { openOutside(url: string): void };
    Object.assign(phoneShell!.plugins, { systemBrowser: { open: openOutside } });
  });

  for (const [way, html] of waysOut) {
    await showMarkup(page, html);
    await page.locator('#it').click();
    // `splice(0)` takes out what has arrived, which leaves the list empty for the next case. The
    // address is compared in part, because a form sent with GET adds a "?" and a link without a
    // scheme takes that of the page.
    await expect
      .poll(() => [way, ...opened.splice(0)])
      .toEqual([way, expect.stringContaining('//stranger.test/')]);
    expect(page.url()).toBe(href);
  }
  await showMarkup(page, `<a href="${site}/" id="it">offer</a>`);
  // A middle click, a click with Control and the Enter key open a link in ways of their own. Each
  // must reach the plugin once, which gives three entries.
  await page.locator('#it').click({ button: 'middle' });
  await page.locator('#it').click({ modifiers: ['Control'] });
  await page.locator('#it').press('Enter');
  await expect.poll(() => opened).toEqual([`${site}/`, `${site}/`, `${site}/`]);

  // Empties the list in place, because the exposed function holds on to this same array.
  opened.length = 0;
  await showMarkup(page, `<iframe srcdoc='<a href="${site}/" target="_top">offer</a>'></iframe>`);
  await page.frameLocator('#outside iframe').getByText('offer').click();
  await expect.poll(() => opened).toEqual([`${site}/`]);

  // What a form sends can't be handed to another app.
  await showMarkup(page, `<form method="post" action="${site}/"><button id="it">offer</button></form>`);
  await page.locator('#it').click();
  // The answer appears in a frame within the text, so the app around it stays.
  await page.frameLocator('#outside iframe').getByText('a stranger').waitFor();

  // In a file, this path would be another file.
  await showMarkup(page, '<a href="/speakers"><b id="it">speakers</b></a>');
  await page.locator('#it').click();
  await page.locator('.allspeakerspage').waitFor();
  // The speakers page is shown although the address hasn't changed, and no second page was opened.
  expect([page.url(), device.pages().length]).toEqual([href, 1]);
});
