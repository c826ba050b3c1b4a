// @vitest-environment jsdom
import { createMemoryHistory } from 'history';
import { createElement } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { createTestRoot } from '#app/testing/testRoot.ts';
import { injectToGlobalScope } from './globalScope.ts';
import { loginActions } from './messages/userMessageService.ts';
import { storeFactory } from './store.ts';

const Card = ({ title }: { title: string }) =>
  createElement('section', null, createElement('h2', null, title));

beforeEach(() => {
  vi.spyOn(loginActions, 'showLogin').mockReturnValue(async () => {});
});

function install(eventState = {}) {
  const history = createMemoryHistory();
  const detail = { id: 'E1', tinyUrl: 'demo', customerId: 'C1' };
  injectToGlobalScope(storeFactory({ event: { detail, eventid: 'E1', ...eventState } }), history);
  return () => history.location.pathname + history.location.search;
}

it.each([
  ['<a data-velmarNav="sessions">', '/demo/sessions', 0],
  [
    `<a data-velmar-nav="session/1" data-velmar-nav-args='{"a b":"c&d","n":2}'>`,
    '/demo/session/1?a%20b=c%26d&n=2',
    0,
  ],
  ['<a data-VELMARNAV="sessions" data-velmarNavArgs="{}" data-velmarLogin="">', '/demo/sessions', 1],
  ['<a data-velmarNav="sessions" data-velmarNavArgs="{no" data-velmarLogin="">', '/', 0],
  ['<a data-velmarLogin="yes">', '/', 1],
  ['<a data-velmarNav="sessions"><b></b></a>', '/', 0],
  [String.raw`<a data-velmarNav="/\x.test">`, '/demo/x.test', 0],
])('follows a click on %s', (markup, url, logins) => {
  const current = install();
  document.body.innerHTML = markup;
  const clicked = document.querySelector('b') ?? document.querySelector('a');
  clicked?.click();
  expect(current()).toBe(url);
  expect(loginActions.showLogin).toHaveBeenCalledTimes(logins);
});

it('exposes the current event and user to scripts', async () => {
  install();
  expect(window.velmar?.userStatus?.()).toEqual({ customerid: 'C1', eventid: 'E1', userid: undefined });
  expect(window.velmar?.loggedIn?.()).toBe(false);
  expect(await window.velmar?.absoluteUrl?.()).toBe('/demo/');

  const current = install({ detail: null });
  window.velmar?.navigate?.('sessions');
  expect(current()).toBe('/');
  expect(await window.velmar?.absoluteUrl?.()).toBeUndefined();
});

it('finds the component that rendered an element', () => {
  createTestRoot().renderSync(createElement(Card, { title: 'Talk' }));
  install();
  expect(window.velmar?.componentFor?.('h2')).toMatchObject({ type: Card, props: { title: 'Talk' } });
  expect(window.velmar?.componentFor?.('body')).toBeUndefined();
  expect(window.velmar?.componentFor?.('.nothing')).toBeUndefined();
});
