// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

const iPhone = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)';
const android = 'Mozilla/5.0 (Linux; Android 15; Pixel 9)';
const desktop = 'Mozilla/5.0 (X11; Linux x86_64)';

beforeEach(() => {
  vi.useFakeTimers();
  // The script reads these while it is imported, so they must be set before a visit.
  vi.stubEnv('VITE_APP_STORE_URL', 'https://apple.example/app');
  vi.stubEnv('VITE_GOOGLE_PLAY_URL', 'https://google.example/app');
  // A dismissal kept from an earlier test would remove the banner at once.
  localStorage.clear();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

async function visit(userAgent: string): Promise<void> {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
  document.body.className = '';
  document.body.innerHTML = '<div id="showinstore"></div>';
  // The script runs on import, and a cached module would not run again. Storage is kept, so a
  // second visit sees the dismissal.
  vi.resetModules();
  await import('./showinstore.ts');
}
const invitation = () => document.querySelector('#showinstore');
const link = () => document.querySelector<HTMLAnchorElement>('a.teaser');

it.each([
  ['an iPhone', iPhone, 'https://apple.example/app'],
  ['an Android phone', android, 'https://google.example/app'],
  ['a desktop', desktop, ''],
])('leads %s to its store', async (_name, userAgent, store) => {
  await visit(userAgent);
  // A desktop matches no store, so the link's href is never set and reads as empty.
  expect(link()?.href).toBe(store);
  expect(document.querySelectorAll('img')).toHaveLength(store ? 1 : 0);
  expect(document.body.className).toBe(store ? 'showinstore' : '');
});

it.each(['#btnclose', 'a.teaser'])('stays dismissed after a click on %s', async (selector) => {
  await visit(android);
  document.querySelector<HTMLElement>(selector)?.click();
  expect(document.body.className).toBe('');
  // The banner leaves 250 ms after the click, so it is still there at 249.
  vi.advanceTimersByTime(249);
  expect(invitation()).not.toBeNull();
  vi.advanceTimersByTime(1);
  expect(invitation()).toBeNull();
  await visit(android);
  expect(invitation()).toBeNull();
});
