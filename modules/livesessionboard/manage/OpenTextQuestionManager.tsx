/*
 * Lays out the answers to one open question in three lists by status, each of which loads its own
 * answers. The card actions are defined once in the parent and run through `attempt`. The callback
 * that goes with a status change raises a counter shared by the lists, because an answer that
 * leaves one list may have to appear in another. A new `currentState` is the other trigger for
 * loading again.
 */
import { useCallback, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { LoadingState } from '#app/components/states/LoadingState.tsx';
import {
  LiveAnswerStatus,
  type LiveAnswerStatusCode,
  type OpenTextAnswer,
} from '#modules/livesession/shared/liveRecords.ts';
import { useOpenAnswers } from '#modules/livesession/shared/useOpenAnswers.ts';
import type { ManageProps } from './manageTypes.ts';
import { type ModerationProps, OpenTextAnswerCard } from './OpenTextAnswerCard.tsx';

/**
 * No list asks for the rejected status, so rejected answers have no place of their own here.
 */
const lists = [
  { textKey: 'livesessionboard.question.draft', status: LiveAnswerStatus.Draft },
  { textKey: 'livesessionboard.question.published', status: LiveAnswerStatus.Published },
  { textKey: 'livesessionboard.question.selected', status: LiveAnswerStatus.Processed },
];

interface ListProps extends ManageProps, ModerationProps {
  textKey: string;
  status: LiveAnswerStatusCode;
  /** A new value reloads the list. */
  lock: number;
}

function OpenTextAnswersList(props: ListProps) {
  const { datasource, livesessionstep, status, currentState, lock, textKey, onSetStatus, onShow } = props;
  const { id } = livesessionstep;
  // Keeps its identity between renders until the datasource, the step or the status changes.
  const load = useCallback(() => datasource.getAnswers(id, status), [datasource, id, status]);
  // `answers` is undefined until there is something to show, which brings up the loading state; an
  // empty array brings up the "no answer" text instead.
  const { answers, ...loading } = useOpenAnswers(load, [currentState, lock]);
  const { shown, endMarker } = useGrowingList(answers ?? [], textKey);

  return (
    <section className="opentextanswers">
      <AppTextLabel component="h3" i18n={textKey} />
      {!answers && <LoadingState {...loading} />}
      {answers?.length === 0 && (
        <AppTextLabel
          component="p"
          className="bloc-lighttext"
          i18n="livesessionboard.behavioreditor.opentextquestion.noanswer"
        />
      )}
      <ul className="opentextanswers-list">
        {shown.map((answer) => (
          <OpenTextAnswerCard key={answer.id} answer={answer} onSetStatus={onSetStatus} onShow={onShow} />
        ))}
      </ul>
      {endMarker}
    </section>
  );
}

/** Moderates the answers to an open question. */
export function OpenTextQuestionManager(props: ManageProps) {
  const { datasource, livesessionstep: step, attempt } = props;
  const [lock, setLock] = useState(0);

  // When the request fails, the answers that have the wanted status are read: if this one is among
  // them, the change did happen and the error is dropped. Otherwise the first error is thrown
  // again. If that read fails too, its own error reaches `attempt`.
  async function setStatus({ id }: OpenTextAnswer, status: LiveAnswerStatusCode): Promise<void> {
    try {
      await datasource.setAnswerStatus(step.id, id, status);
    } catch (error) {
      // The response alone may have been lost.
      const answers = await datasource.getAnswers(step.id, status);
      if (!answers.some((answer) => answer.id === id)) throw error;
    }
  }

  const moderation: ModerationProps = {
    // The counter is raised from its latest value, so two changes that finish close together both
    // count.
    onSetStatus: (answer, status) =>
      attempt(setStatus(answer, status), 'cannot set answer status', () => setLock((count) => count + 1)),
    onShow: (showQuestion) =>
      attempt(datasource.sendToSecondScreen(step.id, { showQuestion }), 'cannot show question'),
  };
  return (
    <div className="opentextquestionmanager">
      {lists.map((list) => (
        <OpenTextAnswersList key={list.status} {...props} {...moderation} {...list} lock={lock} />
      ))}
    </div>
  );
}
