// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { click } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { UnregisterPage } from './UnregisterPage.tsx';
import { UnsuscribeNotificationsPage } from './UnsuscribeNotificationsPage.tsx';

vi.mock('#app/components/overlays/renderToast.ts');

/**
 * Matches the button of either page by its accessible name, so that both pages can share the
 * tests.
 */
const name = /^Un(register|suscribe)$/;

describe.each([
  ['unregisterbybadgeid', UnregisterPage, 'unregistered', /You are now unregistered/],
  ['unsuscribenotifications', UnsuscribeNotificationsPage, 'unsuscribed', /have been disabled/],
])('%s', (endpoint, OptOut, flag, doneText) => {
  beforeEach(() => {
    // Toasts of one test would otherwise count in the next.
    vi.mocked(renderToast).mockClear();
  });

  const open = (path: string, responses: unknown[]) =>
    renderInApp((inputs) => <OptOut {...inputs} />, { user: null, path, api: () => responses.shift() });

  it('is done only once the server says so, and tells of each refusal', async () => {
    // The slash in the badge id is encoded, to show that the id stays one path segment in the
    // request. Of the three responses, the empty one and the false flag must leave the page
    // undone, and only the true flag completes it.
    const { requests } = await open('/demo/?badgeid=a%2Fb', [undefined, { [flag]: false }, { [flag]: true }]);
    // Waiting for a button that isn't busy keeps a press from falling into the request of the one
    // before.
    for (let count = 0; count < 3; count++)
      await click(await screen.findByRole('button', { name, busy: false }));
    await screen.findByText(doneText);
    // The first two responses give one refusal toast each, the third none.
    expect(vi.mocked(renderToast).mock.calls.map(([text]) => text)).toEqual(
      Array(2).fill(expect.stringContaining('no longer works')),
    );
    expect(screen.queryByRole('button', { name })).toBeNull();
    expect(requests.map(({ path }) => path)).toEqual(
      Array(3).fill(expect.stringContaining(`/${endpoint}/a%2Fb`)),
    );
  });

  it('sends nothing without a badge', async () => {
    const { requests } = await open('/demo/', []);
    await click(screen.getByRole('button', { name }));
    // Without a badge id the button is disabled and the handler would return early too, so no
    // request leaves.
    expect(requests).toEqual([]);
  });
});

/**
 * Rejects like a fetch that never got a response. It is a function so that the rejection arises
 * only when its turn comes and something is there to handle it.
 */
const lost = () => Promise.reject(new TypeError('Failed to fetch'));

it.each([
  ['in the next moment', [lost, { unregistered: false }], 1],
  ['at the next press', [lost, lost, { unregistered: false }], 2],
])('shows that the badge is unregistered after a lost response, %s', async (_when, responses, presses) => {
  const { requests } = await renderInApp((inputs) => <UnregisterPage {...inputs} />, {
    user: null,
    path: '/demo/?badgeid=b1',
    api: () => {
      const response = responses.shift();
      return typeof response === 'function' ? response() : response;
    },
  });
  for (let count = 0; count < presses; count++)
    await click(await screen.findByRole('button', { name, busy: false }));
  await screen.findByText(/You are now unregistered/);
  // Each press sends one request, and the first press repeats its own after the loss. With two
  // presses that makes three: lost, lost again, then answered.
  expect(requests).toHaveLength(presses + 1);
});
