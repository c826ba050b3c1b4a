/*
 * Sends messages from the list and from a form on a content page, and follows them to the list, to
 * a wall on another device and to the sandbox's store. Faults are switched on only after a page
 * has loaded, and the test that writes offline clears them before it opens the page again. That
 * order separates what the device keeps from what the platform delivers.
 */
import { expect, it } from 'vitest';
import { seriousA11yViolations } from '../accessibility.ts';
import { breakPlatform, signIn, startJourney, waitForApp } from '../browser.ts';

const journey = startJourney({ motion: true });

/**
 * Returns all messages with this text, so that one sent twice gives a length of 2.
 */
const posted = (text: string) =>
  journey.sandbox.platform.events[0]!.all('eventmessage').filter((message) => message.text === text);

const dot = Buffer.from('R0lGODlhAQABAIAAAP///wAAACH5BAEAAAAALAAAAAABAAEAAAICRAEAOw==', 'base64');

it('posts a message with a picture from the list, which then shows it', async () => {
  const page = await journey.open('/eventmessages');
  await signIn(page, 'Camille');
  await page.getByText('spare croissant').waitFor();
  await expect.poll(() => seriousA11yViolations(page)).toEqual([]);

  await page.getByRole('button', { name: 'Write a message' }).click();
  await page.getByRole('textbox', { name: 'Your message' }).fill('Look at this');
  await page.getByLabel('Picture').setInputFiles({ name: 'dot.gif', mimeType: 'image/gif', buffer: dot });
  await page.getByRole('button', { name: 'dot.gif' }).waitFor();
  await expect.poll(() => seriousA11yViolations(page)).toEqual([]);
  await page.getByRole('button', { name: 'Send', exact: true }).click();

  const picture = page.locator('.eventmessagetext', { hasText: 'Look at this' }).locator('img');
  // An image has a natural width of 0 until it has loaded. A width of 1 therefore shows that the
  // picture was stored and can be read back.
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(1);
  // Checked after the new message has appeared, as an empty list would pass too.
  expect(await page.getByText('Cheap watches').count()).toBe(0);
});

it('sends a message written offline once, and shows it on the wall of another device', async () => {
  const text = 'Written in a dead spot';
  const wall = await journey.open('/messageswall', { viewport: { width: 1920, height: 1080 } });
  // The wall is already showing messages before the new one is written, so it has to pick that one
  // up while open.
  await wall.locator('.messagewallitem.loaded').first().waitFor();
  const page = await journey.open('/content/guestbook');
  await page.getByRole('textbox', { name: 'Your message' }).fill(text);

  breakPlatform(journey.sandbox, { connection: 'cut' });
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await page.getByText('Your message is on its way').waitFor();
  // The page reports the message as on its way, while the platform has none yet.
  expect(posted(text)).toEqual([]);
  // Closed before the platform is back: a reload could cut the response to a request that has arrived.
  const url = page.url();
  await page.goto('about:blank');
  journey.sandbox.faults.length = 0;
  // The form isn't touched again: opening the page has to be enough to send what was kept.
  await page.goto(url);

  await wall.locator('.messagewallitem.loaded', { hasText: text }).waitFor();
  expect(posted(text)).toHaveLength(1);
  expect(await wall.getByText('Cheap watches').count()).toBe(0);
});

it('shows the stored messages in the list and on the home page without the platform', async () => {
  const page = await journey.open('/eventmessages');
  await page.getByText('spare croissant').waitFor();
  // Text can be on the screen before it is in storage. Breaking the platform sooner could leave
  // the reload with nothing to show.
  await page.waitForFunction(() =>
    Object.values(localStorage).some((text) => text.includes('spare croissant')),
  );
  breakPlatform(journey.sandbox, { status: 503 });
  await page.reload();
  await waitForApp(page);
  await page.getByText('spare croissant').waitFor();
  await page.getByRole('link', { name: 'Home' }).last().click();
  await page.locator('.bloc-teasereventmessages').locator('.eventmessagetext').first().waitFor();
});
