// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { bloc, content, template } from '#app/testing/fakeEvent.ts';
import { type AppOptions, openApp } from '#app/testing/renderInApp.tsx';
import { chooseSteps } from './onboardingSteps.ts';

/**
 * The name serves both as the first argument of the content and as the type of its only profile
 * module, so "userprofile" gives a page with a profile step and "qrcode" one without.
 */
const mySpace = (type: string) =>
  content(type, 'myspace', { properties: { profile: { modules: [{ type }] } } });
const domains: AppOptions = { event: { configuration: { networkingDomains: { domains: [{ key: 'ai' }] } } } };
const themeValues = (valuesList: { key: string }[]): AppOptions => ({
  eventData: {
    fieldtemplates: [
      {
        entityName: 'EventTheme',
        template: { fields: [{ key: 'networkingdomains', type: 'text', valuesList }] },
      },
    ],
  },
});

// The last row has two "myspace" contents. The later one decides, and it holds no user profile, so
// the profile step is left out. The second row shows that an empty list of theme values does not
// bring the interest step.
it.each([
  ['start interest end', [], domains],
  ['start profile end', [mySpace('userprofile')], themeValues([])],
  ['start profile interest end', [mySpace('userprofile')], themeValues([{ key: 'rain' }])],
  ['start end', [mySpace('userprofile'), mySpace('qrcode')], {}],
])('chooses the steps %s', async (steps, contents, options) => {
  const { store } = await openApp(options);
  const page = template('me', { blocs: [bloc('b1', contents)] });
  expect(chooseSteps(page, store.getState().event).join(' ')).toBe(steps);
});
