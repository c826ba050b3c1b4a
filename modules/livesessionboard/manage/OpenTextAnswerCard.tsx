/*
 * Shows one answer to an open question with the moderation buttons that its status allows. A table
 * maps the status to an ordered list of actions, and a click ends in one of two callbacks from the
 * parent: one sets a status, the other shows the answer. The card keeps no state, so its buttons
 * change only when the parent passes an answer with another status.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import {
  LiveAnswerStatus,
  type LiveAnswerStatusCode,
  type LiveAnswerStatusName,
  type OpenTextAnswer,
} from '#modules/livesession/shared/liveRecords.ts';

/** Without a status, the action shows the answer on the second screen. */
interface AnswerAction {
  textKey: string;
  status?: LiveAnswerStatusCode;
}

const show = { textKey: 'livesessionboard.answer.show' };
const publish = { textKey: 'livesessionboard.answer.publish', status: LiveAnswerStatus.Published };
const select = { textKey: 'livesessionboard.answer.select', status: LiveAnswerStatus.Processed };
/**
 * Sets the same status as `publish`; only the text differs, and it also serves as the React key.
 */
const unselect = { textKey: 'livesessionboard.answer.unselect', status: LiveAnswerStatus.Published };
const reject = { textKey: 'livesessionboard.answer.reject', status: LiveAnswerStatus.Rejected };

/**
 * The order counts: the first action gets the `lightbtn` style and the others `plainbtn`, so a
 * draft has publish in front.
 */
const actionsByStatus: Record<LiveAnswerStatusName, AnswerAction[]> = {
  Draft: [publish, select, reject],
  Rejected: [publish],
  Published: [show, select, reject],
  Processed: [show, unselect, reject],
};

export interface ModerationProps {
  onSetStatus(answer: OpenTextAnswer, status: LiveAnswerStatusCode): Promise<void>;
  onShow(answer: OpenTextAnswer): Promise<void>;
}

export function OpenTextAnswerCard({
  answer,
  onSetStatus,
  onShow,
}: ModerationProps & { answer: OpenTextAnswer }) {
  // An answer without a status gets no buttons.
  const actions = (answer.status && actionsByStatus[answer.status]) ?? [];
  return (
    <li className="opentextanswer card">
      <div className="opentextanswer-origin bloc-accent">
        <DisplayDate date={answer.answerDate} format="calendar" /> <strong>{answer.displayName}</strong>
      </div>
      <p>{answer.answer?.question}</p>
      <div className="opentextanswer-actions">
        {actions.map(({ textKey, status }, index) => (
          <AsyncButton
            key={textKey}
            className={index > 0 ? 'plainbtn' : 'lightbtn'}
            onClick={() => (status === undefined ? onShow(answer) : onSetStatus(answer, status))}
          >
            <AppTextLabel i18n={textKey} />
          </AsyncButton>
        ))}
      </div>
    </li>
  );
}
