// @vitest-environment jsdom
import { act, render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { textsOf } from '#app/testing/interactions.ts';
import '#app/testing/noLayout.ts';
import type { ContentProps } from '../display/displayTypes.ts';
import type { OpenTextAnswer } from '../liveRecords.ts';
import { LiveMessageWall } from './LiveMessageWall.tsx';

const message = (id: string, answerDate: string) => ({
  id,
  liveSessionStepId: 'q1',
  answerDate,
  answer: { question: id },
});

it('shows the newest messages first, although states come faster than responses', async () => {
  const requests: ReturnType<typeof withResolvers<OpenTextAnswer[]>>[] = [];
  // `push` returns the new length, so one less is the index of the request just added. It stays
  // pending until the test resolves it.
  const datasource = { getPublishedAnswers: () => requests[requests.push(withResolvers()) - 1]!.promise };
  const props = { datasource, currentStep: { id: 'q1' }, displayBloc: {} } as unknown as ContentProps;
  const wall = () => <LiveMessageWall {...props} livesessionstate={{}} />;
  const { rerender } = render(wall());
  // Each render brings a new `livesessionstate` object, which asks for the answers again while the
  // first request is still open.
  for (let count = 0; count < 5; count++) rerender(wall());
  await act(async () => requests[0]!.resolve([message('old', '2030-01-01'), message('new', '2030-01-02')]));
  expect(textsOf('.livemessage')).toEqual(['new', 'old']);
  // The five states that came during the first request share one further request, sent after its
  // response.
  expect(requests).toHaveLength(2);
});
