// @vitest-environment jsdom
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { AfterFirstSync } from './AfterFirstSync.tsx';
import { stampSync } from './lastSyncs.ts';

test('nobody reads that they have nothing while their data is coming for the first time', async () => {
  const { store, userData } = await renderInApp(<AfterFirstSync>Nothing</AfterFirstSync>);
  // Sets whether a user sync is in progress, then reads what the page shows.
  const textDuring = (payload: boolean) => {
    act(() => void store.dispatch({ type: 'METADATA_USERSYNC', payload }));
    return document.body.textContent;
  };
  expect([textDuring(true), textDuring(false)]).toEqual(['Loading', 'Nothing']);
  // The stamp changes the repository in place without a dispatch. The dispatch on the next line
  // makes the component read it, and the sync in progress no longer counts as the first.
  stampSync(userData, 'fullsync');
  expect(textDuring(true)).toBe('Nothing');
});
