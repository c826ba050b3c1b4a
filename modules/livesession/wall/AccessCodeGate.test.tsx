// @vitest-environment jsdom
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { textsOf } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import type { LiveSessionDatasource } from '../data/liveDatasource.ts';
import { reconnectEvent } from '../shared/hubEvents.ts';
import { AccessCodeGate } from './AccessCodeGate.tsx';

// Every row names what the second check meets with and the text that must then be on the screen.
// The first check fails alike in all rows, so a row tests the way back from a failure as well as
// the reading of its own response.
it.each([
  ['opens a live without a code', async () => ({ allowed: true }), 'The wall'],
  ['opens a live after an empty response', async () => new Response(null, { status: 204 }), 'The wall'],
  ['opens a live after a response that says nothing', async () => null, 'The wall'],
  ['asks for the code', async () => ({ allowed: false }), 'Please enter access code:'],
  ['asks for the code after "false"', async () => new Response('false'), 'Please enter access code:'],
  [
    'asks for the code after a 403',
    () => Promise.reject(new Response(null, { status: 403 })),
    'Please enter access code:',
  ],
  [
    'asks for the code after a 401',
    () => Promise.reject(new Error('Unauthorized response from server : x')),
    'Please enter access code:',
  ],
  [
    'says that the live does not exist',
    () => Promise.reject(new Response(null, { status: 404 })),
    /This live session does not exist/,
  ],
])('%s once the server is back, and not before', async (_name, respond, text) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Rejects once, then hands each later call to the row's `respond`.
  const allowSecondScreen = vi.fn().mockRejectedValueOnce(new Error('offline')).mockImplementation(respond);
  const datasource = { allowSecondScreen } as Partial<LiveSessionDatasource> as LiveSessionDatasource;
  await renderInApp(
    <AccessCodeGate datasource={datasource} eventid="e1" livesessionid="l1">
      The wall
    </AccessCodeGate>,
  );
  // The Retry button shows that the first check has failed. An unreachable server says nothing
  // about the code, so the form must not be there yet.
  await screen.findByRole('button', { name: 'Retry' });
  expect(textsOf('.accesscode')).toEqual([]);
  // Nobody presses Retry here: the event alone has to bring the second check.
  await act(async () => void document.body.dispatchEvent(new CustomEvent(reconnectEvent)));
  await screen.findByText(text);
});
