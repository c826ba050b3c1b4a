// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { errorToText } from '#app/helpers/texts/errorToText.ts';
import { SimpleEventEmitter } from '../eventEmitter.ts';
import { createReducer } from '../reducer.ts';
import { readCookie, removeCookie, writeCookie } from './cookies.ts';
import {
  clearExceptUnsent,
  isStorageAvailable,
  readJson,
  readText,
  removeKey,
  storageKeys,
  writeJson,
  writeText,
} from './keyValueStorage.ts';

// The stub goes first: it has no `clear`, so clearing before that would throw.
afterEach(() => {
  vi.unstubAllGlobals();
  localStorage.clear();
});

it('stores values, and keeps unsent actions and sign-outs when cleared', () => {
  expect(writeJson('person', { id: 1 })).toBe(true);
  writeText('broken', '{');
  writeText('pendinguseractions-7', '[]');
  writeText('signout:7', '{}');
  expect(readJson('person')).toEqual({ id: 1 });
  // The broken entry makes JSON.parse throw, which is caught and gives undefined; a missing one is
  // parsed as 'null' and ends up as undefined too.
  expect([readJson('broken'), readJson('missing'), readText('missing')]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
  removeKey('broken');
  clearExceptUnsent();
  expect(storageKeys()).toEqual(['pendinguseractions-7', 'signout:7']);
});

it('treats full storage as available', () => {
  writeText('kept', 'x');
  // Mocked on the prototype, because assigning to a Storage object stores an entry instead. `kept`
  // has to be written before this: when the probe fails, an existing key is what tells full
  // storage from none.
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  expect([isStorageAvailable(), readText('kept')]).toEqual([true, 'x']);
});

it('works without storage', () => {
  vi.stubGlobal('localStorage', {
    setItem() {
      throw new DOMException('full', 'QuotaExceededError');
    },
  });
  // Reading fails because the stub has no `getItem`. Listing doesn't fail: a `length` of undefined
  // gives an empty list, which makes the storage count as unavailable.
  expect([isStorageAvailable(), writeText('a', 'b'), readText('a'), storageKeys()]).toEqual([
    false,
    false,
    undefined,
    [],
  ]);
});

it('reads a cookie by its whole name', () => {
  writeCookie('ab', '1', { days: 1 });
  // The value contains "=", at which the cookie is split, so this also covers joining the pieces
  // again.
  writeCookie('a', 'state#accepted|consent#2024=x', { days: 1, secure: true });
  expect(readCookie('a')).toBe('state#accepted|consent#2024=x');
  expect(readCookie('b')).toBeUndefined();
  removeCookie('a');
  expect(readCookie('a')).toBeUndefined();
});

it('writes an error with cycles as text', () => {
  // JSON.stringify throws on a BigInt as well as on a cycle, so neither may reach it unchanged.
  const cause: Record<string, unknown> = { status: 500n };
  cause.self = cause;
  const text = errorToText(Object.assign(new TypeError('no', { cause }), { code: 3 }));
  expect(JSON.parse(text ?? '')).toMatchObject({
    name: 'TypeError',
    message: 'no',
    code: 3,
    cause: { status: '500' },
  });
  expect(errorToText(undefined)).toBe('undefined');
  // A getter that throws stands for an error whose details can't be read; the result is then null,
  // not an exception.
  const unreadable = Object.defineProperty({}, 'reason', {
    enumerable: true,
    get() {
      throw new Error('not yours to read');
    },
  });
  expect(errorToText(unreadable)).toBeNull();
});

it('delivers values in order, whatever a subscriber does', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const emitter = new SimpleEventEmitter<number>();
  const seen: string[] = [];
  const end = emitter.subscribe((value) => {
    seen.push(`a${value}`);
    // Emits while 1 is still being delivered. The 2 has to wait until the second subscriber has
    // received 1, hence b1 before a2.
    if (value === 1) emitter.emit(2);
    throw new Error('a subscriber that fails');
  });
  emitter.asObservable().subscribe((value) => seen.push(`b${value}`));
  emitter.emit(1);
  end();
  emitter.emit(3);
  // 3 reaches only the second subscriber, as the first has ended its subscription.
  expect(seen).toEqual(['a1', 'b1', 'a2', 'b2', 'b3']);
});

it('returns the same slice for an unknown action', () => {
  const reduce = createReducer<{ open?: boolean }>(
    {},
    { METADATA_MENU: (slice, open) => ({ ...slice, open }) },
  );
  const slice = reduce(undefined, { type: 'METADATA_MENU', payload: true });
  expect(slice).toEqual({ open: true });
  // Compared by identity, since an equal copy would still make subscribed components render again.
  expect(reduce(slice, { type: 'USER_CHECKED' })).toBe(slice);
});
