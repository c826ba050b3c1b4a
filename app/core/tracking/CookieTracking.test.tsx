// @vitest-environment jsdom
import { act } from 'react';
import { Provider } from 'react-redux';
import { beforeEach, expect, it } from 'vitest';
import { removeCookie } from '#app/helpers/storage/cookies.ts';
import { fakePages } from '#app/testing/fakeCore.ts';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { createTestRoot } from '#app/testing/testRoot.ts';
import type { CookieWarningConfiguration } from '#app/types/records.ts';
import { storeFactory } from '../store.ts';
import { CookieTracking } from './CookieTracking.tsx';
import { readConsent } from './trackingConsent.ts';
import { trackingServiceActions } from './trackingService.ts';

// The answer outlives a render, so one left by an earlier test would keep the bar hidden in the
// next.
beforeEach(() => {
  removeCookie('hasConsentForE1');
  fakePages();
});

/**
 * Each call makes a new store, so a second render stands for a later visit: it knows of an earlier
 * answer only through what was stored outside the store.
 */
async function render(config: CookieWarningConfiguration) {
  const store = storeFactory();
  store.dispatch(trackingServiceActions.registerTrackers('E1', { facebookPixel: 'f' }));
  const { host, render: renderElement } = createTestRoot();
  await renderElement(
    <Provider store={store}>
      <CookieTracking
        i18n={store.getState().i18n}
        cookieid="E1"
        config={config}
        tracking={{ facebookPixel: 'f' }}
      >
        {(bar, className) => <main className={className}>{bar}</main>}
      </CookieTracking>
    </Provider>,
  );
  const main = host.querySelector('main');
  // The name must equal the button's whole text. If no button has it, nothing is clicked, and the
  // expectations that follow have to show it. The async `act` lets the effects of the click finish
  // first.
  const press = (name: string) =>
    act(async () =>
      [...host.querySelectorAll('button')].find(({ textContent }) => textContent === name)?.click(),
    );
  // `trackers` is a function because the count changes after the render; it reads the store anew
  // at each call.
  return { host, main, press, trackers: () => store.getState().tracking.trackers.length };
}

const config: CookieWarningConfiguration = {
  enabled: true,
  overlay: true,
  position: 'top',
  titles: { en: 'Cookies' },
  actions: [
    { action: 'accept', label: { en: 'Yes' } },
    { action: 'deny', label: { en: 'No' } },
  ],
};

it.each([
  ['No', 'denyed', 0],
  ['Yes', 'accepted', 1],
])('remembers the answer "%s"', async (answer, state, trackers) => {
  const first = await render(config);
  expect(first.main?.className).toBe('withcookiebar overlay-bar bar-on-top');
  await first.press(answer);
  expect(first.host.querySelector('.cookiebar')).toBeNull();
  expect(readConsent('E1')?.state).toBe(state);
  expect(first.trackers()).toBe(trackers);

  // The bar must stay away and the pixel must be there again only after a "Yes", both without a
  // click.
  const later = await render(config);
  expect(later.main?.className).toBe('');
  expect(later.trackers()).toBe(trackers);
});

it('is hidden in the phone shell, and when the event disables it', async () => {
  // This case comes before the shell is faked, because in the shell the bar would be hidden
  // whatever `enabled` says.
  expect((await render({ ...config, enabled: false })).host.querySelector('.cookiebar')).toBeNull();
  fakeShell('ios');
  expect((await render(config)).host.querySelector('.cookiebar')).toBeNull();
});

it('has a close button that accepts when no actions are configured', async () => {
  const { host, press } = await render({ enabled: true });
  expect(host.querySelectorAll('button')).toHaveLength(1);
  // The close button holds just an icon, so its text is empty.
  await press('');
  expect(readConsent('E1')?.state).toBe('accepted');
});
