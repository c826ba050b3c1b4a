// @vitest-environment jsdom
import { expect, it, onTestFinished, vi } from 'vitest';
import { readCookie } from '#app/helpers/storage/cookies.ts';
import { clearExceptUnsent, readText } from '#app/helpers/storage/keyValueStorage.ts';
import { liveUserId } from './liveUserId.ts';

it('keeps one id per live in a cookie', () => {
  const id = liveUserId('l1');
  // The text storage stays empty here, because the id is copied there only if the cookie can't be
  // read back.
  expect([liveUserId('l1'), readCookie('livesessionl1'), readText('livesessionl1')]).toEqual([
    id,
    id,
    undefined,
  ]);
  expect(liveUserId('l2')).not.toBe(id);
});

it('keeps the id in a web view that drops cookies', () => {
  // The setter does nothing, so reading the cookie back fails and the id goes to the text storage.
  const cookie = vi.spyOn(document, 'cookie', 'set').mockImplementation(() => {});
  onTestFinished(() => cookie.mockRestore());
  const id = liveUserId('l3');
  expect([liveUserId('l3'), readCookie('livesessionl3')]).toEqual([id, undefined]);
});

it('does not show the answers of who has signed out to the next person at the device', () => {
  const id = liveUserId('l4');
  // The id is in a cookie here, so clearing the text storage alone would not be enough.
  clearExceptUnsent();
  expect(liveUserId('l4')).not.toBe(id);
});
