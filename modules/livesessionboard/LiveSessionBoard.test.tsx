// @vitest-environment jsdom
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, it } from 'vitest';
import { click } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import type {
  LiveSession,
  LiveSessionStep,
  OpenTextAnswer,
} from '#modules/livesession/shared/liveRecords.ts';
import type { LiveSessionBoardDatasource } from './boardDatasource.ts';
import { LiveSessionBoard } from './LiveSessionBoard.tsx';
import './texts/register.ts';

/**
 * An open text question unless `more` says otherwise, since that kind has answers to reject.
 */
const step = (id: string, more?: Partial<LiveSessionStep>): LiveSessionStep => ({
  id,
  stepKind: 'OpenTextQuestion',
  ...more,
});
/**
 * All belong to q1, the step that runs in the rejection row. Three of them leave two more Reject
 * buttons under the second tap.
 */
const drafts = ['a1', 'a2', 'a3'].map(
  (id): OpenTextAnswer => ({ id, liveSessionStepId: 'q1', status: 'Draft', answer: { question: id } }),
);

/** A server with one live, which lists the changes that it was asked for. */
function serverOf(live: LiveSession) {
  // Keeps the order of the calls, repeated ones included, so comparing the whole list also catches
  // a change that was sent twice.
  const changes: string[] = [];
  // Makes a datasource method that notes its name and id before it alters the server's data.
  const change = (name: string, apply: (id: string) => void) => async (id: string) => {
    changes.push(`${name} ${id}`);
    apply(id);
  };
  // Replaced on a rejection, not altered, so a list that was handed out earlier stays as it was.
  let answers = drafts;
  const datasource = {
    eventId: 'e1',
    liveSessionId: 'l1',
    // Each load gets a copy. The changes below alter `live` in place, and without the copy the
    // board's own data would change before it had loaded anything.
    getLiveSession: async () => structuredClone(live),
    getSecondScreenPwd: async () => ({}),
    // The drafts are listed under status 0; any other status has no answers.
    getAnswers: async (_stepId: string, status: number) => (status === 0 ? answers : []),
    setCurrentStep: change('start', () => Object.assign(live.liveSessionSteps![0]!, { isActive: true })),
    endCurrentStep: change('end', () => Object.assign(live.liveSessionSteps![0]!, { isEnded: true })),
    reopenCurrentStep: change('reopen', () => {}),
    deleteStep: change('delete', (id) => {
      live.liveSessionSteps = live.liveSessionSteps!.filter((known) => known.id !== id);
    }),
    // Called with the step's id first, so the answer's id is passed on by hand, and the list reads
    // "reject a1".
    setAnswerStatus: (_stepId: string, id: string) =>
      change('reject', () => {
        answers = answers.filter((answer) => answer.id !== id);
      })(id),
  };
  // The cast lets the fake do with just the members that these tests reach.
  return { changes, datasource: datasource as unknown as LiveSessionBoardDatasource };
}

const renderBoard = (datasource: LiveSessionBoardDatasource) =>
  renderInApp(
    <LiveSessionBoard
      datasource={datasource}
      eventid="e1"
      languages={['en']}
      realtimehost={undefined}
      visualconfig={undefined}
      openPreview={() => {}}
    />,
  );

// After the title, a row says whether the live and q1 are active, which button is tapped, which
// one then takes its place, how many of those there are, and the only change that may be sent.
// Deleting q1, for one, turns three Delete buttons into two.
it.each([
  ['the start of a step', true, false, 'Start', 'Stop', 1, 'start q1'],
  ['the end of a step', true, true, 'Stop', 'Reopen', 1, 'end q1'],
  ['the removal of a step', false, false, 'Delete', 'Delete', 2, 'delete q1'],
  ['the rejection of an answer', true, true, 'Reject', 'Reject', 2, 'reject a1'],
])('a double tap sends %s once, and does nothing to what takes its place', async (...args) => {
  const [_name, isActive, isStarted, name, next, left, change] = args;
  const { changes, datasource } = serverOf({
    id: 'l1',
    isActive,
    liveSessionSteps: [step('q1', { isActive: isStarted }), step('q2'), step('q3')],
  });
  await renderBoard(datasource);
  // Buttons of the same name can exist elsewhere on the board, so the search keeps to the step's
  // controls in a running live and to the list's items otherwise.
  const selector = isActive ? '.stepmanage button' : '.stepitem button';
  const named = (wanted: string) =>
    screen.queryAllByRole('button', { name: wanted }).filter((button) => button.matches(selector));
  await waitFor(() => expect(named(name)).not.toEqual([]));
  await click(named(name)[0]!);
  // The second tap must hit the replacement, so the test waits until it is there. Where both names
  // are equal, only the count tells that the board has changed.
  await waitFor(() => expect(named(next)).toHaveLength(left));
  // A mouse counts its clicks, so the test may take its time.
  const secondClick = { bubbles: true, cancelable: true, detail: 2, pointerType: 'mouse' };
  // Sent as a raw event because it needs `detail: 2`, the mark of a second click.
  fireEvent(named(next)[0]!, new PointerEvent('click', secondClick));
  // After "end q1", a second tap that got through would have added a reopening.
  expect(changes).toEqual([change]);
});

it('does not offer the steps again that the user removes one after the other', async () => {
  await renderBoard(
    serverOf({ id: 'l1', liveSessionSteps: [step('q1'), step('q2'), step('q3')] }).datasource,
  );
  // A step's editor is open from the start, so its absence below comes from the removal.
  await screen.findByLabelText('Step name');
  // The first remaining step is removed each time, which leaves 2, 1 and then 0 Delete buttons.
  for (const left of [2, 1, 0]) {
    await click(screen.getAllByRole('button', { name: 'Delete' })[0]!);
    await waitFor(() => expect(screen.queryAllByRole('button', { name: 'Delete' })).toHaveLength(left));
    // The removed step's editor has closed, and no neighbour's editor has opened in its stead.
    expect(screen.queryByLabelText('Step name')).toBeNull();
  }
  screen.getByText(/^There are no steps yet/);
});
