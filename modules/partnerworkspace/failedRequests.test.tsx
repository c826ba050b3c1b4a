// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { renderWorkspaceBloc } from './testing/renderWorkspace.tsx';

/**
 * The empty answer for the bloc that reads its list in pages. The others take a bare array or, for
 * the dashboard, a number.
 */
const page = { data: [], page: [], totalCount: 0 };

it.each([
  ['partnertasks', page],
  ['partnerdocs', []],
  ['partnerdiscountcodes', []],
  ['partnerdashboard', 0],
])(
  "%s shows a wifi's login page as a failure, and recovers when the network returns",
  async (type, empty) => {
    let isDown = true;
    // The status is 200 by default, so just the content type and the body show that this is no
    // data.
    const loginPage = () => new Response('<p>Free wifi', { headers: { 'content-type': 'text/html' } });
    await renderWorkspaceBloc(type, { api: () => (isDown ? loginPage() : empty) });
    await screen.findByRole('button', { name: 'Retry' });
    expect(document.querySelector('.loader')).toBeNull();

    isDown = false;
    // The event alone has to start the new attempt, as nobody clicks "Retry" here.
    await act(async () => window.dispatchEvent(new Event('online')));
    await vi.waitFor(() => expect(document.querySelector('.loader')).toBeNull());
    expect(screen.queryByRole('button', { name: 'Retry' })).toBeNull();
  },
);
