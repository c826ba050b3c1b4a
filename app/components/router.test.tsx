// @vitest-environment jsdom
import { createMemoryHistory } from 'history';
import { act } from 'react';
import { expect, it } from 'vitest';
import { createTestRoot } from '#app/testing/testRoot.ts';
import { matchPath, Route, Router, Switch } from './router.tsx';

// Null stands for no match. "/me" is a prefix of "/me/agenda" but not of "/menu", because a prefix
// must end where a segment does. In "A%20b" the parameter is decoded, while "100%" can't be:
// `decodeURIComponent` throws on it and the segment stays as it is.
it.each([
  ['/', { path: '/', exact: true }, { url: '/', isExact: true, params: {} }],
  ['/sessions', { path: '/', exact: true }, null],
  ['/sessions', { path: '/' }, { url: '/', isExact: false, params: {} }],
  [
    '/demo/session/A%20b/',
    { path: '/:event/session/:id', exact: true },
    { params: { event: 'demo', id: 'A b' } },
  ],
  ['/demo/100%', { path: '/:event/:id', exact: true }, { params: { event: 'demo', id: '100%' } }],
  ['/me/agenda', { path: '/me' }, { url: '/me', isExact: false }],
  ['/menu', { path: '/me' }, null],
  ['/anything/at/all', {}, { params: {} }],
])('matches %s with %o', (pathname, options, expected) => {
  const match = matchPath(pathname, options);
  // Compares just the properties that a row names, so a row may leave out `path` or `url`.
  expected ? expect(match).toMatchObject(expected) : expect(match).toBeNull();
});

it('renders the first matching route and follows the history', async () => {
  const history = createMemoryHistory();
  const { host, render } = createTestRoot();
  await render(
    <Router history={history}>
      <Switch>
        <Route path="/" exact render={() => 'home'} />
        <Route path="/session/:id" exact render={({ match }) => `session ${match.params.id}`} />
        <Route render={() => 'not found'} />
      </Switch>
    </Router>,
  );
  expect(host.textContent).toBe('home');
  // The query isn't part of the pathname, so the exact route still matches. `act` waits until the
  // router has rendered the new location.
  await act(async () => history.push('/session/12?x=1'));
  expect(host.textContent).toBe('session 12');
  // Falls through to the last route, which has no path and so matches everything; it has to stay
  // last.
  await act(async () => history.push('/nowhere'));
  expect(host.textContent).toBe('not found');
});
