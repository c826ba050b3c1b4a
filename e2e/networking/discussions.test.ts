/*
 * Plays out conversations and meeting requests between attendees, with the page on one side and
 * the sandbox's stored records on the other. Messages from the other party are put straight into
 * the platform, and a hub message can prompt open tabs to fetch them. The tests cover the layout
 * around an on-screen keyboard, a message whose response gets lost, the loading of earlier
 * messages, and meetings that are requested, accepted or declined.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { camille, ines, personId } from '#sandbox/demo/people.ts';
import { guid } from '#sandbox/demo/random.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { desktop, phone, signIn, startJourney, waitForApp } from '../browser.ts';
import { installFakeShell } from '../phoneShell.ts';

const journey = startJourney();

const event = () => journey.sandbox.platform.events[0]!;
/**
 * Takes the last match in document order, so a name that occurs several times does not fail the
 * click as ambiguous. The exact option applies to string names; a regular expression ignores it.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const sendBox = (page: Page) => page.getByRole('textbox', { name: 'Send' });

async function goTo(page: Page, path: string): Promise<void> {
  await page.goto(`${journey.sandbox.url}/en/${path}`);
  await waitForApp(page);
}

async function openAs(name: string, path: string, viewport = phone): Promise<Page> {
  const page = await journey.open('/en', { viewport });
  await signIn(page, name);
  await goTo(page, path);
  return page;
}

/** A slot with parts of its own, which the answer to it would repeat as if its recipient had written them. */
function forgeRequest(from: string): void {
  // Searching the serialised participants finds both ids whatever the shape of that field. The
  // thread must already exist, since destructuring an undefined result throws.
  const { id } = event()
    .all('discussionthread')
    .find(({ participants }) => [camille, from].every((one) => JSON.stringify(participants).includes(one)))!;
  const slot = { startDate: '2026-12-27 10:00 (;room:Vault;date:now)', endDate: '2026-12-27T10:30:00' };
  event().put('discussionmessage', {
    discussionThreadId: id,
    personId: from,
    text: 'A forged request',
    messageDate: '2020-01-01T00:00:00Z',
    userMessageDate: '2020-01-01T00:00:00Z',
    extendedFields: JSON.stringify({ type: 'meetingrequest', payload: { timeslots: [slot] } }),
  });
}

test('the chat page slides between the list and a thread, whose send box stays above the keyboard', async () => {
  forgeRequest(personId('judith'));
  const page = await openAs('Camille', `chat?with=${personId('noe')}`);
  await page.getByRole('heading', { name: 'Noé Castelmarre', exact: true }).waitFor();
  await page.getByText('You proposed a meeting of 2 people').waitFor();
  const bottomOf = (selector: string) =>
    page
      .locator(selector)
      .last()
      .evaluate((element) => element.getBoundingClientRect().bottom);
  await page.evaluate(() =>
    dispatchEvent(Object.assign(new Event('keyboardWillShow'), { keyboardHeight: 344 })),
  );
  // A keyboard 344 high and a bottom edge at 500 belong to a viewport 844 high: 844 - 344 = 500.
  // Precision 0 tolerates a difference below 0.5.
  await expect.poll(() => bottomOf('.sendmessage')).toBeCloseTo(500, 0);
  await expect.poll(() => bottomOf('.currentthread .message')).toBeLessThan(450);

  // The click lands near the header's top left corner instead of its centre, and leads back to the
  // list.
  await page.locator('.currentthread-header').click({ position: { x: 30, y: 30 } });
  await page.getByRole('searchbox', { name: 'Filter by contact name' }).fill('JUDI');
  await expect
    .poll(() => page.locator('.discussion .name').allTextContents())
    .toEqual(['Judith Lavergnolle']);
  await page.locator('.discussion').click();
  await button(page, 'Decline').click();
  await page.locator('.sended', { hasText: 'Sorry, I’m not available' }).waitFor();
  await page.getByText('A forged request').waitFor();
  expect(await button(page, 'Accept').count()).toBe(0);
});

test('in the phone shell the page ends at the keyboard, and Enter sends', async () => {
  const device = await journey.newDevice();
  await installFakeShell(device, 'Android', 'http:');
  const page = await journey.open('/', { device });
  await signIn(page, 'Camille');
  // Moves within the loaded app, whereas goto would load the page anew.
  await page.evaluate((path) => window.velmar?.history?.push(path), `/en/chat?with=${ines}`);
  await sendBox(page).fill('Depuis le téléphone');
  const bottoms = () =>
    page
      .locator('#approot, .sendmessage')
      .evaluateAll((elements) => elements.map((element) => element.getBoundingClientRect().bottom));
  await page.evaluate(() =>
    dispatchEvent(Object.assign(new Event('keyboardWillShow'), { keyboardHeight: 344 })),
  );
  // evaluateAll does not wait for elements, so the poll repeats it until both the app root and the
  // send box end at 500.
  await expect.poll(bottoms).toEqual([500, 500]);
  await sendBox(page).press('Enter');
  await page.locator('.sended', { hasText: 'Depuis le téléphone' }).waitFor();
});

test('a message whose response is lost shows once in two tabs', async () => {
  const first = await openAs('Camille', `chat?with=${ines}`);
  await sendBox(first).fill('Une seule fois');
  const second = await journey.open(`/en/chat?with=${ines}`, { device: first.context() });
  await sendBox(second).waitFor();
  // The platform stores the message, and its response never comes.
  await first.route(/front\/send/, (route) => route.fetch(), { times: 1 });
  await button(first, 'Send a message').click();
  const stored = () =>
    event()
      .all('discussionmessage')
      .filter(({ text }) => text === 'Une seule fois');
  await expect.poll(stored).toHaveLength(1);
  await first.reload();
  // Without a response the first tab cannot know that its message arrived, so the message goes out
  // again after the reload. The platform now holds two copies, which both tabs must show as one.
  await expect.poll(stored).toHaveLength(2);

  const date = new Date().toISOString();
  const { discussionThreadId } = stored()[0]!;
  const reply = {
    discussionThreadId,
    personId: ines,
    text: 'Bien reçu',
    messageDate: date,
    userMessageDate: date,
  };
  event().put('discussionmessage', reply);
  for (const page of [first, second]) {
    await expect
      .poll(
        async () => {
          // Each attempt prompts the tabs again, so a hub message that came before a tab was
          // listening does no lasting harm.
          journey.sandbox.hub.send(`${event().detail.id}/${camille}`, 'usernotification');
          // Three texts are enough to expose a duplicate: with both copies shown, they would be
          // 'Une seule fois' twice and then the reply, and the first would break the expectation.
          return (await page.locator('.message .text').allTextContents()).slice(-3);
        },
        { interval: 500 },
      )
      .toEqual([expect.not.stringContaining('Une seule fois'), 'Une seule fois', 'Bien reçu']);
    await expect.poll(() => page.getByText('Sending message...').count()).toBe(0);
  }
});

test('an invitation goes from the agenda into the private thread, where earlier messages load without a jump', async () => {
  const page = await openAs('Camille', 'myagenda', desktop);
  await page.getByText('Le coude de la rivière').click();
  await button(page, 'Invite').click();
  await page.locator('.invitedcontact button').click();
  await page.locator('.candidates').getByText('Noé Castelmarre').click();
  await button(page, 'Confirm').click();
  await page.getByRole('heading', { name: 'Noé Castelmarre - Seconde Poutre', exact: true }).waitFor();
  await page.getByText('You invited this person to a meeting').waitFor();
  await expect.poll(() => page.getByText('Sending message...').count()).toBe(0);
  await page.locator('.appmodal-meetingdetail').waitFor({ state: 'detached' });
  // The accessibility check should see the modal at rest. allSettled is needed because finished
  // rejects when an animation is cancelled.
  await page
    .locator('.myspace-messages-modal')
    .evaluate((modal) =>
      Promise.allSettled(modal.getAnimations({ subtree: true }).map(({ finished }) => finished)),
    );
  expect(await seriousA11yViolations(page)).toEqual([]);

  // Measures how far the oldest loaded message moves when earlier ones are inserted above it. The
  // negative offset reaches the top of a list whose scroll position is zero at its bottom. The
  // loop ends once another message has become the first; without a showprevious button it would
  // run until the test times out. A top of 120 before and 121 after gives a shift of 1, within the
  // limit of 2.
  const shift = await page.getByRole('log').evaluate(async (list) => {
    list.scrollTo({ top: -list.scrollHeight, behavior: 'instant' });
    const first = list.querySelector('.message')!;
    const { top } = first.getBoundingClientRect();
    list.querySelector<HTMLElement>('.showprevious')?.click();
    while (list.querySelector('.message') === first) await new Promise(requestAnimationFrame);
    return first.getBoundingClientRect().top - top;
  });
  expect(Math.abs(shift)).toBeLessThan(2);

  await button(page, 'Accept').click();
  const store = () => event().get('meeting', guid('meeting:Visite de la réserve'));
  await expect
    .poll(() => store()?.meetingPersons)
    .toContainEqual(expect.objectContaining({ personId: camille, status: 'Accepted' }));
  await page.getByRole('log').getByText('Meeting accepted!', { exact: true }).waitFor();
});

test('an attendee asks an exhibitor for a meeting', async () => {
  const exhibitorId = guid('exhibitor:Seconde Poutre');
  const page = await openAs('Inès', `exhibitor/${exhibitorId}`);
  await button(page, 'Meet').click();
  await page.getByLabel('Your message').fill('Des pieux pour une berge');
  await page.getByLabel('Meeting location').fill('Sur le stand');
  await button(page, 'Add').click();
  await button(page, 'Confirm').click();
  // An array in toMatchObject must have the same length, so the meeting needs exactly two persons:
  // Inès first, then one whose fields are left open.
  await expect
    .poll(() =>
      event()
        .all('meeting')
        .find(({ title }) => title === 'Des pieux pour une berge'),
    )
    .toMatchObject({
      exhibitorId,
      location: 'Sur le stand',
      request: expect.stringMatching(/"timeslots":\[{.*"startDate"/),
      meetingPersons: [{ personId: ines }, {}],
    });
});
