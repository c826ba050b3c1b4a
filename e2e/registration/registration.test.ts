import { expect, it } from 'vitest';
import { sessionCases } from '#sandbox/demo/sessionCases.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { button, desktop, signIn, signInFromPrompt, startJourney } from '../browser.ts';
import { bookWorkshop, finishForm, next, startForm } from './visitorForm.ts';

const journey = startJourney();

const creations = () =>
  journey.sandbox.requests.filter(
    ({ method, url }) => method === 'POST' && url.endsWith('/registered/front'),
  );

it('registers a stranger despite a lost request, signs them in, and lets them unregister', async () => {
  const page = await journey.open('/en?utm_source=poster');
  await startForm(page, 'Léa', '<b>Marin', 'lea@example.org');
  await finishForm(page);
  await page.goBack();
  await page.getByText('Would you like to meet people?').waitFor();
  await next(page);
  const sessionId = await bookWorkshop(page);
  expect(await seriousA11yViolations(page)).toEqual([]);
  await next(page);

  // On a small phone the button would be below the screen.
  await page.setViewportSize({ width: 320, height: 568 });
  journey.sandbox.faults.push({ path: '/registered/front', status: 503 });
  await button(page, 'Confirm').click();
  await page.getByText('Léa <b>Marin').waitFor();
  const retry = button(page, 'Retry');
  await retry.waitFor();
  const isInView = (element: Element) => {
    const { x, y, width, height } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  expect(await retry.evaluate(isInView)).toBe(true);
  await retry.click();
  await page.getByText('You are registered').waitFor();
  expect(creations().at(-1)?.body).toMatchObject({
    utm_source: 'poster',
    kinds: ['attendee'],
    allowNetworking: true,
  });

  await signInFromPrompt(page, 'Léa <b>Marin');
  await page.getByText('Open my space').waitFor();
  await page.goto(`${journey.sandbox.url}/en/session/${sessionId}`);
  await button(page, 'Remove from my agenda').first().waitFor();

  await page.goto(`${journey.sandbox.url}/en/content/registration-desk`);
  await page.getByText('Cancel my registration').click();
  await button(page, 'Unregister').click();
  await page.getByText('You are now unregistered').waitFor();
  await page.getByRole('link', { name: 'Home' }).last().click();
  await button(page, 'Join us').waitFor();
});

it('leads a user who is not registered from a prompt to their registration', async () => {
  const page = await journey.open(`/en/session/${sessionCases.withoutQuota}`, { viewport: desktop });
  const addToAgenda = page.getByRole('button', { name: /agenda/i }).first();
  await signIn(page, 'Sacha');
  await addToAgenda.click();
  await page.locator('.requirelogin').getByRole('button', { name: 'Register' }).click();
  await button(page, 'Start my registration').click();
  expect(await page.getByLabel('Email').isEditable()).toBe(false);
  await finishForm(page);
  await next(page);
  await button(page, 'Confirm').click();
  await page.getByText('Open my space').waitFor();

  // One press of Back leaves the confirmation.
  await page.goBack();
  await addToAgenda.waitFor();
  await page.getByRole('link', { name: 'Rive Neuve' }).first().click();
  await page.getByText('Good to know').waitFor();
  await button(page, 'Join us').waitFor({ state: 'detached' });
});

it('moves on after a cancelled sign-in, leads back to it, and saves the badge after a real one', async () => {
  const page = await journey.open('/en/registration/badge');
  await signInFromPrompt(page, 'Cancel');
  await page.getByText('You must be logged in to register').waitFor();
  await page.goBack();
  await page.getByText('A badge is personal').waitFor();
  await signInFromPrompt(page, 'Camille');
  await page.getByLabel('Job title').fill('Batelière');
  await button(page, 'Save').click();
  await page.getByText('Your badge is up to date.').waitFor();
  await page.reload();
  await next(page);
  await expect.poll(() => page.getByLabel('Job title').inputValue()).toBe('Batelière');
});

it('keeps what a visitor has entered through a refusal, a lost session and a login in another tab', async () => {
  const device = await journey.newDevice();
  const page = await journey.open('/en', { device });
  await startForm(page, 'Léa', 'Marin', 'lea@example.org');
  await finishForm(page);
  await next(page);
  journey.sandbox.faults.push({ path: '/registered/front', status: 409 });
  await button(page, 'Confirm').click();
  await page.getByText('has not been accepted').waitFor();
  await button(page, 'Back').click();
  await next(page);
  journey.sandbox.faults.push({ path: '/registered/front', status: 401 }, { path: '/token', status: 400 });
  await button(page, 'Confirm').click();
  await page.getByText('You are registered').waitFor();
  expect(creations().at(-1)?.body).toMatchObject({ firstname: 'Léa' });

  const tab = await journey.open('/en/registration/volunteer', { device });
  await tab.getByLabel('First name').fill('Alexandra');
  await signIn(page, 'Sacha');
  await tab.getByText('go on here as Sacha').waitFor();
  expect(await tab.getByLabel('First name').inputValue()).toBe('Alexandra');
  expect(await tab.getByLabel('Email').isEditable()).toBe(false);
});
