/*
 * Drives the profile page in a browser while changing the same person record on the sandbox
 * platform, then checks that the save merges both sides. The stages share one page and build on
 * each other: a blank mandatory last name, a typed job title, a stalled upload, then a sync that
 * supplies the name.
 */
import { expect, test } from 'vitest';
import { camille } from '#sandbox/demo/people.ts';
import { desktop, signIn, startJourney } from '../browser.ts';

const journey = startJourney();

test('the profile keeps what is typed through a sync and a stalled upload, and saves it', async () => {
  const { sandbox } = journey;
  const event = sandbox.platform.events[0]!;
  const stored = () => event.get('person', camille)!;
  const page = await journey.open('/en', { viewport: desktop });
  await signIn(page, 'Camille');
  event.put('person', { ...stored(), lastname: '' });
  await page.clock.install();
  await page.goto(`${sandbox.url}/en/myprofile`);
  // Listens before it starts the sync, so a quick end cannot be missed. An error counts as an end
  // too.
  async function sync() {
    const ended = page.waitForEvent('console', (message) => /Sync (OK|error)/.test(message.text()));
    await page.evaluate(() => window.velmar?.sync?.(true));
    await ended;
  }
  const lastName = () => page.getByLabel('Last name').inputValue();
  await page.getByLabel('Job title').fill('River keeper');
  await sync();
  await expect.poll(lastName).toBe('');

  sandbox.faults.push({ path: '/blob/', connection: 'silent' });
  const photo = { name: 'me.png', mimeType: 'image/png', buffer: Buffer.from('pixels') };
  await page.locator('input[name=photo]').setInputFiles(photo);
  await expect.poll(() => page.getByRole('progressbar').getAttribute('aria-valuenow')).toBe('100');
  await expect.poll(() => sandbox.faults).toEqual([]);
  // The fault has left the list by now, so a request has met the silence before the faked clock
  // jumps 30 seconds.
  await page.clock.fastForward(30_000);
  await page.getByText('Upload completed!').waitFor();

  // The sync fills the mandatory field, so the form becomes valid without another change.
  event.put('person', { ...stored(), lastname: 'Elsewhere', jobTitle: 'Elsewhere' });
  await sync();
  await expect.poll(lastName).toBe('Elsewhere');
  await page.locator('.userprofiledetail [data-role=submit]').click();
  await expect
    .poll(stored)
    .toMatchObject({ lastname: 'Elsewhere', jobTitle: 'River keeper', photo: { name: 'me.png' } });
});
