import { expect, it } from 'vitest';
import { createDemoPlatform } from '#sandbox/demo/index.ts';
import { personForms } from '#sandbox/demo/registration/personForms.ts';
import { registrationPage } from '#sandbox/demo/registration/steps.ts';
import { menu } from '#sandbox/demo/templates/menus.ts';
import { menuEntry, templatesOf } from '#sandbox/demo/templates/parts.ts';
import { same } from '#sandbox/demo/text.ts';
import { button, signIn, startJourney } from '../browser.ts';

const title = same('Walk-ins');

/** Sends the person as soon as their form is complete, and their choices in the end. */
const desk = registrationPage('desk', title, title, {
  steps: [
    { type: 'personcreate', formTemplates: [personForms.volunteer.id], properties: {} },
    { type: 'personnetworking' },
    { type: 'personsenddata' },
  ],
});

const journey = startJourney({
  platform(baseUrl) {
    const platform = createDemoPlatform({ baseUrl });
    const { templates } = platform.events[0]!;
    templates.push(templatesOf('test', '2020-01-01T00:00:00')('companion', 'registration', 'desk', desk));
    const entry = menuEntry(title, 'user', { registration: 'desk' });
    Object.assign(templates.find(({ tinyUrl }) => tinyUrl === 'mainmenu')!, {
      config: menu('menu', [entry]),
    });
    return platform;
  },
});

it('registers one person after the other at the same tablet, each as the screen shows them', async () => {
  const { faults, requests } = journey.sandbox;
  const page = await journey.open('/en');
  const sent = () => requests.filter(({ method, url }) => method === 'POST' && /\/registered\//.test(url));

  for (const firstname of ['Léa', 'Noé']) {
    const mail = `${firstname[0]}@example.org`;
    await button(page, 'Open the menu').click();
    await page.locator('.appmenu').getByText('Walk-ins').click();
    expect(await page.getByLabel('First name').inputValue()).toBe('');
    await page.getByLabel('First name').fill(firstname);
    await page.getByLabel('Last name').fill('Marin');
    await page.getByLabel('Email').fill(mail);
    await page.getByRole('checkbox', { name: /^I agree/ }).check();
    await button(page, 'Confirm').click();

    await page.getByText('Join networking').waitFor();
    if (firstname === 'Noé') await signIn(page, 'Camille');
    await page.getByText('Join networking').click();
    await button(page, 'Next').click();
    if (firstname === 'Léa') faults.push({ path: '/registered/', connection: 'cutBody' });
    await button(page, 'Register').click();
    if (firstname === 'Léa') await button(page, 'Retry').click();
    await page.getByText('You are registered!').waitFor();

    expect(sent().at(-1)).toMatchObject({ status: 200, body: { firstname, mail, allowNetworking: true } });
    expect(sent().at(-1)?.body).not.toHaveProperty('badgeId');
  }
  expect(sent().map(({ url }) => url.endsWith('/front'))).toEqual([true, false, false, true, false]);
});
