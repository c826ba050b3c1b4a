// @vitest-environment jsdom
import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { click } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import type { LiveSession } from '#modules/livesession/shared/liveRecords.ts';
import type { LiveSessionBoardDatasource } from './boardDatasource.ts';
import { LiveSessionBoard } from './LiveSessionBoard.tsx';
import './texts/register.ts';

it('does not reopen a step whose end was tapped twice', async () => {
  let isEnded = false;
  const getLiveSession = async (): Promise<LiveSession> => ({
    id: 'l1',
    isActive: true,
    liveSessionSteps: [{ id: 'q1', stepKind: 'Poke', isActive: true, isEnded }],
  });
  const endCurrentStep = async () => {
    isEnded = true;
  };
  const reopenCurrentStep = vi.fn(async () => {});
  const calls = { getLiveSession, getSecondScreenPwd: async () => ({}), endCurrentStep, reopenCurrentStep };
  await renderInApp(
    <LiveSessionBoard
      datasource={{ eventId: 'e1', liveSessionId: 'l1', ...calls } as unknown as LiveSessionBoardDatasource}
      eventid="e1"
      languages={['en']}
      realtimehost={undefined}
      visualconfig={undefined}
      openPreview={() => {}}
    />,
  );
  const panel = await waitFor(() => document.querySelector<HTMLElement>('.stepmanage')!);
  await click(within(panel).getByRole('button', { name: 'Stop' }));
  fireEvent.click(await screen.findByRole('button', { name: 'Reopen' }), { detail: 2 });
  expect(reopenCurrentStep).not.toHaveBeenCalled();
});
