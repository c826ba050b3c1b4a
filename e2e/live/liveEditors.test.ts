/*
 * Lets a speaker edit the closed question of a demo live on its board, and checks the result on
 * screen and in the sandbox. Each test enters through openSection, which stops the live, signs in
 * and opens one tab of the step. The tests then cover styling from the full-screen preview,
 * editing in place with the keyboard, and saving a step that was removed meanwhile. Changes from
 * outside the page go through callLive.
 */
import type { Locator } from 'playwright-core';
import { expect, test } from 'vitest';
import { liveIds } from '#sandbox/demo/live/lives.ts';
import type { StoredLive } from '#sandbox/live/liveState.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { desktop, signIn, startJourney, waitForApp } from '../browser.ts';
import { callLive } from './liveCalls.ts';

const journey = startJourney();

/** Opens a section of the closed question's editor. */
async function openSection(name: string) {
  // Done before the board loads, so that it opens on a live that is not running, whatever an
  // earlier test did to it.
  await callLive(journey.sandbox, liveIds.opening, 'POST stop');
  const page = await journey.open('/', { viewport: desktop });
  // A popover is placed once, so its anchor must not be sliding in.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  // The session must exist before the board is opened, which is why the journey begins on the home
  // page.
  await signIn(page, 'Inès');
  await page.goto(`${journey.sandbox.url}/livesessionboard/${liveIds.opening}`);
  await page.getByRole('button', { name: /Trajet/ }).click();
  await page.getByRole('tab', { name }).click();
  return page;
}

test('a speaker restyles the second screen from the full-screen preview, and the changes are saved', async () => {
  const page = await openSection('Second screen');
  await page.getByRole('button', { name: 'Full screen' }).click();
  // Dialogs stack, and one that is closing can still be in the document, so the last one without
  // "dismiss" is on top. A locator is resolved at each use, so this one follows whichever dialog
  // is open at the time.
  const dialog = page.locator('.popover-shell:not(.dismiss)').last();
  const press = (name: string) => dialog.getByRole('button', { name, exact: true }).first().press('Enter');

  // Two modals pass each key down and back up, which must not move the caret.
  await press('Advanced');
  const cssClass = page.getByLabel('Custom CSS class');
  // After "we" the caret goes back between the two letters, and "i" and "d" make "wide". A caret
  // thrown to the end would give "weid".
  for (const key of ['w', 'e', 'ArrowLeft', 'i', 'd']) await cssClass.press(key);
  expect(await cssClass.inputValue()).toBe('wide');
  await press('Close');

  await press('Edit');
  await press('Style');
  await press('text colour');
  await dialog.getByRole('textbox').fill('#ffcc00');
  await press('Save');
  await dialog.getByRole('group', { name: 'margin' }).getByLabel('Left').click();
  await page.keyboard.type('12px');
  expect(await seriousA11yViolations(page)).toEqual([]);
  await press('Save');
  await press('Close');

  // Listening starts before the press, as the answer could otherwise arrive unnoticed.
  const saved = page.waitForResponse(/\/update\//);
  await page.getByRole('main').getByRole('button', { name: 'Save' }).click();
  await saved;
  // After a reload the display is built from what was saved, not from what the editor still held.
  await page.reload();
  await waitForApp(page);
  // Matches when both the custom class and the margin have been saved; the colour #ffcc00 reads
  // back as 255, 204 and 0.
  const question = page.locator('.stepdisplayframe .wide [style*="margin-left: 12px"]');
  expect(await question.evaluate((element) => getComputedStyle(element).color)).toBe('rgb(255, 204, 0)');
});

test('a speaker edits a display in place with the keyboard', async () => {
  const page = await openSection('Attendee');
  const dialog = page.locator('.popover-shell:not(.dismiss)').last();
  const section = page.locator('.stepdisplayframe .step-section');
  const question = page.locator('.stepdisplayframe .step-item-question');
  const press = (name: string, within: Locator) =>
    within.getByRole('button', { name, exact: true }).first().press('Enter');
  await press('Edit', page.locator('.stepdisplaytoolbar'));

  // The style popover leaves the item in sight, and Cancel undoes what the preview showed.
  await press('Style', question);
  await dialog.getByLabel('font style').selectOption('italic');
  await expect.poll(() => question.getAttribute('style')).toContain('italic');
  const edgesOf = (element: Locator) => element.evaluate((node) => node.getBoundingClientRect().toJSON());
  const [item, popover] = await Promise.all([edgesOf(question), edgesOf(dialog.locator('.bloceditor'))]);
  // The popover must begin at or beyond the item's right edge, so that the two do not overlap.
  expect(popover.left).toBeGreaterThanOrEqual(item.right);
  await press('Cancel', dialog);
  // Accepts a missing style attribute as well as an empty one.
  await expect.poll(() => question.getAttribute('style')).toBeFalsy();
  // A disabled Save shows that the cancelled preview left no change behind.
  expect(await page.locator('.editorpanel-footer').getByRole('button', { name: 'Save' }).isDisabled()).toBe(
    true,
  );

  // A style sheet in an HTML item applies to that item alone.
  const cursorOf = (within: Locator) =>
    within
      .getByRole('button')
      .first()
      .evaluate((node) => getComputedStyle(node).cursor);
  await press('Add content', page.locator('.stepdisplayframe .step-header'));
  await press('Free content', dialog);
  await dialog
    .getByRole('textbox', { name: / en$/i })
    .fill('<style>* { cursor: wait !important }</style><p>Soon</p>');
  await press('Save', dialog);
  const soon = page.locator('.stepdisplayframe').getByText('Soon');
  // The sheet's selector matches everything and is marked important, so a button in the next
  // section would show the same cursor if the rule got out of its item.
  await expect.poll(() => soon.evaluate((node) => getComputedStyle(node).cursor)).toBe('wait');
  expect(await cursorOf(section)).not.toBe('wait');

  // Custom CSS applies to the preview, not to the board around it, even after a stray brace.
  await press('Add content', section);
  await press('Text', dialog);
  await dialog.getByRole('textbox').first().fill('Vote now');
  await dialog.getByRole('tab', { name: 'Advanced' }).click();
  // If this text were simply placed inside a block, its first brace would close that block and the
  // button rule would apply to the whole page. The rule has to reach the section's buttons and
  // leave the toolbar's alone.
  await dialog.locator('textarea').fill('} p {} button { cursor: help !important }');
  await press('Save', dialog);
  await expect.poll(() => cursorOf(section)).toBe('help');
  expect(await cursorOf(page.locator('.stepdisplaytoolbar'))).not.toBe('help');

  // The focus follows a moved item, and stays in the area of a removed one.
  const text = section.locator('.step-item', { hasText: 'Vote now' });
  await press('Move up', text);
  // Both must hold for the same element: it is now the first child, and its own button has the
  // focus, so a further press would act on the same item.
  await text.and(page.locator(':first-child')).locator('.action-moveup:focus').waitFor();
  await press('Remove', text);
  await section.locator('.action-add:focus').waitFor();
  expect(await text.count()).toBe(0);
});

test('a step that a colleague removes while it is edited keeps its text, and is added again', async () => {
  const page = await openSection('Step');
  // Looks the live up at each call, so that later counts include the requests made since.
  const steps = () => {
    const live = journey.sandbox.platform.events[0]!.get('livesession', liveIds.opening);
    return (live as unknown as StoredLive).liveSessionSteps!;
  };
  // Kept because its id and title are needed after the step has left the list.
  const edited = steps().find(({ title }) => title?.includes('Trajet'))!;
  await page.getByLabel('Choice 1 en').fill('By boat');
  await callLive(journey.sandbox, liveIds.opening, `POST remove/${edited.id}`);
  await page.getByText('This step has been deleted. Save to add it again.').waitFor();
  // Counted after the removal, so one successful addition makes it count + 1.
  const count = steps().length;
  // Cuts off the answer to the add request. The sandbox has stored the step by then, as the next
  // poll shows, but the page has no complete answer and Save is pressed again.
  journey.sandbox.faults.push({ path: '/add/', connection: 'cutBody' });
  await page.getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => steps().length).toBe(count + 1);
  // Waits until the button is no longer busy, so that the second press comes after the first
  // attempt has ended.
  await page.locator('button:not(.busy)', { hasText: 'Save' }).click();
  const lastStep = () => {
    const { title, template } = steps().at(-1)!;
    return { title, choice: template?.items?.[0]?.title };
  };
  // The English choice is the unsaved text from before the removal; the French one was not touched
  // and has to survive as well.
  await expect.poll(lastStep).toEqual({ title: edited.title, choice: { en: 'By boat', fr: 'En train' } });
  // The second press must not add the step twice, even though the first one had already stored it.
  expect(steps()).toHaveLength(count + 1);
  await page.locator('.stepitem.selected', { hasText: edited.title! }).waitFor();
  expect(await page.getByLabel('Choice 1 en').inputValue()).toBe('By boat');
  await page.getByText('This step has been deleted').waitFor({ state: 'detached' });
});
