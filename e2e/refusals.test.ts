import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { camille, ines } from '#sandbox/demo/people.ts';
import { sessionCases } from '#sandbox/demo/sessionCases.ts';
import { seriousA11yViolations } from './accessibility.ts';
import { button, signIn, startJourney, waitForApp } from './browser.ts';
import { openScanner, type ScanWindow } from './partnerworkspace/openScanner.ts';

/** Some queued actions that the platform refuses, on their screens. `app/data/sync/refusals.test.ts` has every kind. */

const journey = startJourney();

const event = () => journey.sandbox.platform.event('rive-neuve')!;
/** Slow enough for other tabs to show the action as done before. */
const refuse = (path: string, status: number) =>
  journey.sandbox.faults.push({ path, method: 'POST', status, delay: 1000, times: 0 });
const sent = (kind: string, text: string) =>
  event()
    .all(kind)
    .filter((record) => [record.text, record.notes].includes(text));

async function openAs(name: string): Promise<Page> {
  const page = await journey.open('/en');
  await signIn(page, name);
  return page;
}

async function goTo(page: Page, path: string): Promise<void> {
  await page.goto(`${journey.sandbox.url}/en/${path}`);
  await waitForApp(page);
}

test('an accepted contact and a session that was left show as they are on the platform', async () => {
  const page = await openAs('Camille');
  await goTo(page, 'me/networking/invitations');
  const requests = page.locator('.contactrequest-item').filter({ has: page.getByText('Accept') });
  await requests.first().waitFor();
  const count = await requests.count();
  refuse('contactrequest/front/accept', 400);
  const isSaid = page.getByText('You could not accept this contact request.').waitFor();
  await button(requests.first(), 'Accept').click();
  await expect.poll(() => requests.count()).toBe(count - 1);
  await isSaid;
  await expect.poll(() => requests.count()).toBe(count);

  await goTo(page, `session/${sessionCases.withoutQuota}`);
  const second = await journey.open(`/en/session/${sessionCases.withoutQuota}`, { device: page.context() });
  const buttonIn = (tab: Page, name: string) => tab.locator('.detail-actions').getByRole('button', { name });
  const agendaButton = (name: string) => buttonIn(page, name);
  await agendaButton('Add to my agenda').click();
  const isOnPlatform = () =>
    event()
      .all('sessionperson')
      .some((entry) => entry.sessionId === sessionCases.withoutQuota && entry.personId === camille);
  await expect.poll(isOnPlatform).toBe(true);
  refuse('/unregister', 409);
  // The tab that has sent it tells so, for a short time only.
  const refusal = 'This session was not removed from your agenda. We will keep trying.';
  const isTold = Promise.any([page, second].map((tab) => tab.getByText(refusal).waitFor()));
  await agendaButton('Remove from my agenda').click();
  await Promise.all([page, second].map((tab) => buttonIn(tab, 'Add to my agenda').waitFor()));
  await isTold;
  for (const tab of [page, second]) await buttonIn(tab, 'Remove from my agenda').waitFor();
  await page.reload();
  await agendaButton('Remove from my agenda').waitFor();
});

test('a refused message is marked in each tab, also after a reload, until it is sent again', async () => {
  const text = 'See you at the footbridge';
  const first = await openAs('Camille');
  await goTo(first, `chat?with=${ines}`);
  const second = await journey.open(`/en/chat?with=${ines}`, { device: first.context() });
  await second.getByRole('textbox', { name: 'Send' }).waitFor();
  refuse('discussionthread/front/send', 400);
  await first.getByRole('textbox', { name: 'Send' }).fill(text);
  await button(first, 'Send a message').click();
  await first.getByText('Your message was not sent.').waitFor();
  await first.reload();
  for (const page of [first, second]) await page.getByText('Not sent', { exact: true }).waitFor();
  expect(await seriousA11yViolations(first)).toEqual([]);

  journey.sandbox.faults.length = 0;
  await button(second, 'Send again').click();
  await expect.poll(() => sent('discussionmessage', text)).toHaveLength(1);
  for (const page of [first, second]) {
    await page.getByText('Not sent', { exact: true }).waitFor({ state: 'detached' });
    await expect.poll(() => page.locator('.message .text', { hasText: text }).count()).toBe(1);
  }
});

test('a refused badge stays in the list with its notes, which can be corrected and sent again', async () => {
  const page = await openAs('Noé');
  await goTo(page, 'scans');
  await page.locator('.leaditem').first().waitFor();
  refuse('/partnerscans/', 400);
  await openScanner(page);
  await page.evaluate(() => {
    const data = { result: { result: 'visitor-1' } };
    (window as ScanWindow).decoder?.dispatchEvent(new MessageEvent('message', { data }));
  });
  await page.getByLabel('Notes').fill('Wants forty doors');
  await button(page, 'Confirm').click();
  await page.getByText('The scanned badge was not accepted. It stays in your list.').waitFor();
  await page.reload();
  journey.sandbox.faults.length = 0;
  await page.getByText('Wants forty doors').click();
  await page.getByLabel('Notes').fill('Wants fifty doors');
  await button(page, 'Confirm').click();
  await expect.poll(() => sent('scan', 'Wants fifty doors')).toHaveLength(1);
  await page.getByText('Badge not accepted').waitFor({ state: 'detached' });
});
