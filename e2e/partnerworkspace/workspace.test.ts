/*
 * The exhibitor workspace is checked as a whole: editing the profile and team on a desktop, a tour
 * of the menu's pages on a phone in French, and the refusal of a member without the rights. The
 * tests run against one sandbox, and each signs in on a page of its own. The tour relies on
 * `settled`, because measuring during a page transition would mix the old page with the new one.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { showcaseExhibitorId } from '#sandbox/demo/templates/workspace.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { button, desktop, phone, signIn, startJourney, waitForApp } from '../browser.ts';
import { addTeamMember } from './teamSteps.ts';

const journey = startJourney();
/**
 * Without a leading slash or language, so that a test can put `fr/` in front of it or leave it
 * out.
 */
const workspace = `partner-workspace/${showcaseExhibitorId}`;

/** Waits until only the new page is left, with its data. */
const settled = (page: Page) =>
  page.waitForFunction(
    () =>
      document.querySelectorAll('.partnerpages > .app-page').length === 1 &&
      document.querySelector('.partnerpages .dynamiccontentbloc') &&
      !document.querySelector('.partnerpages .loader') &&
      document
        .querySelector('.partnerpages')
        ?.getAnimations({ subtree: true })
        .every(({ playState }) => playState !== 'running'),
  );

it('lets an administrator change the profile and manage the team', async () => {
  const page = await journey.open('/rive-neuve/', { viewport: desktop });
  await signIn(page, 'Noé');
  await page.getByRole('button', { name: 'Open the menu' }).click();
  await page.locator('.menu-exhibitors').getByText('Seconde Poutre').click();
  const menu = page.locator('.partnerworkspace-menu');

  await menu.getByRole('link', { name: 'Company profile' }).click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Seconde Poutre & <Fils>');
  // Listens before the page is asked to close. Without a listener, Playwright would dismiss the
  // question itself and the test would never see it.
  const question = page.waitForEvent('dialog');
  // With `runBeforeUnload` the page may object to being closed, as it should with an unsaved name.
  // Dismissing the question keeps the page open, and the edit must still be there to save.
  await page.close({ runBeforeUnload: true });
  await (await question).dismiss();
  await button(page, 'Save').click();
  await page.getByText('Your changes have been saved.').waitFor();
  // The menu takes over the new name without a reload, and shows its `<Fils>` as text.
  await menu.getByText('Seconde Poutre & <Fils>').waitFor();

  await menu.getByRole('link', { name: 'Team' }).click();
  const lou = await addTeamMember(page, 'Lou', 'Arden', 'lou@example.com');

  const popup = page.waitForEvent('popup');
  await button(page, 'Open the badge of Lou Arden').click();
  const badge = await popup;
  await badge.getByText('Arden').waitFor();
  await badge.close();

  await button(page, 'Lou Arden').click();
  await page.getByRole('checkbox', { name: 'Administrator' }).check();
  await button(page, 'Save').waitFor();
  // A toast that is fading out would fail the contrast check.
  await page.getByText('Your changes have been saved.').waitFor({ state: 'detached' });
  // Elements that are still fading have blended colours, which would distort the contrast check
  // just like the toast.
  await page.waitForFunction(() => !document.querySelector('[class*="transition-"][class*="-active"]'));
  expect(await seriousA11yViolations(page)).toEqual([]);
  // Saved only after the accessibility check, so that the check sees the form with its changed
  // checkbox.
  await button(page, 'Save').click();
  await lou.getByText('Administrator').waitFor();

  await button(page, 'Remove Lou Arden').click();
  await button(page, 'Yes').click();
  await lou.waitFor({ state: 'detached' });
});

it('shows every page on a phone in French, without an error, a missing text or sideways scrolling', async () => {
  const page = await journey.open('/rive-neuve/', { viewport: phone });
  await signIn(page, 'Noé');
  await page.goto(`${journey.sandbox.url}/rive-neuve/fr/${workspace}`);
  await settled(page);
  // Collected from here on, so errors logged while signing in and loading the first page don't
  // count.
  const errors: string[] = [];
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));

  const links = await page.locator('.partnerworkspace-menu a').all();
  // Guards the loop: with an empty menu it would pass without having checked a page.
  expect(links.length).toBeGreaterThan(9);
  for (const link of links.reverse()) {
    await page.locator('.partnerworkspace-menutitle').click();
    const name = await link.innerText();
    await link.click();
    // Waits for the title first. The page being left is settled too, so `settled` alone could
    // return before the change has begun.
    await page.locator('.partnerworkspace-menutitle').getByText(name, { exact: true }).waitFor();
    await settled(page);
    // Content 410 pixels wide in a page of 390 gives an overflow of 20. A text such as
    // `actions.save` is a key without a translation and ends up in `keys`, which is null if there
    // is none.
    const faults = await page.locator('.partnerpages > .app-page').evaluate((content: HTMLElement) => ({
      overflow: content.scrollWidth - content.clientWidth,
      keys: content.textContent.match(/(partnerwrk|actions|error)\.\w+/g),
    }));
    // The page's name is the message of the assertion, as a failure in the loop wouldn't tell
    // otherwise which page it was.
    expect(faults, name).toEqual({ overflow: 0, keys: null });
  }
  expect(await seriousA11yViolations(page)).toEqual([]);
  expect(errors).toEqual([]);
});

it('refuses a member who may only scan', async () => {
  const page = await journey.open('/rive-neuve/');
  await signIn(page, 'Maëlle');
  // Goes straight to the address, so the refusal must come from the page itself and not from a
  // link that the menu leaves out.
  await page.goto(`${journey.sandbox.url}/rive-neuve/${workspace}/contacts`);
  await waitForApp(page);
  await page.getByText('You don’t have access to this page.').waitFor();
});
