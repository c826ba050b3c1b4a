// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { describe, expect, it } from 'vitest';
import { click } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { UnregisterPage } from './UnregisterPage.tsx';
import { UnsuscribeNotificationsPage } from './UnsuscribeNotificationsPage.tsx';

const name = /^Un(register|suscribe)$/;

describe.each([
  ['unregisterbybadgeid', UnregisterPage, 'unregistered', /You are now unregistered/],
  ['unsuscribenotifications', UnsuscribeNotificationsPage, 'unsuscribed', /have been disabled/],
])('%s', (endpoint, OptOut, flag, doneText) => {
  const open = (path: string, responses: unknown[]) =>
    renderInApp((inputs) => <OptOut {...inputs} />, { user: null, path, api: () => responses.shift() });

  it('is done only once the server says so', async () => {
    const { requests } = await open('/demo/?badgeid=a%2Fb', [undefined, { [flag]: false }, { [flag]: true }]);
    for (let count = 0; count < 3; count++)
      await click(await screen.findByRole('button', { name, busy: false }));
    await screen.findByText(doneText);
    expect(screen.queryByRole('button', { name })).toBeNull();
    expect(requests.map(({ path }) => path)).toEqual(
      Array(3).fill(expect.stringContaining(`/${endpoint}/a%2Fb`)),
    );
  });

  it('sends nothing without a badge', async () => {
    const { requests } = await open('/demo/', []);
    await click(screen.getByRole('button', { name }));
    expect(requests).toEqual([]);
  });
});
