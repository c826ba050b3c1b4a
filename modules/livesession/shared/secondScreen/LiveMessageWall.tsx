import './LiveMessageWall.css';
import { type CSSProperties, useCallback, useMemo } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { ContentProps } from '../display/displayTypes.ts';
import type { OpenTextAnswer } from '../liveRecords.ts';
import type { StepBehavior } from '../stepDocuments.ts';
import { useOpenAnswers } from '../useOpenAnswers.ts';

/** More than a screen holds; those that don't fit are out of sight. */
const maxMessages = 24;
/** From this length a message put forward takes a smaller font. */
const longMessage = 160;

interface MessageProps {
  message: OpenTextAnswer;
  behavior: StepBehavior | null | undefined;
  style?: CSSProperties | undefined;
}

function Message({ message: { answer, displayName }, behavior, style }: MessageProps) {
  const text = answer?.question ?? '';
  return (
    <figure className={classNames('livemessage card', text.length > longMessage && 'long')} style={style}>
      <blockquote>{text}</blockquote>
      {behavior?.config?.showPersonName && displayName && <figcaption>{displayName}</figcaption>}
    </figure>
  );
}

/** The answer that the moderator puts forward, above the step. */
export const ShownQuestion = (props: MessageProps) => (
  <div className="shownquestion">
    <Message {...props} />
  </div>
);

const newest = (answers: OpenTextAnswer[]) =>
  answers
    .map((answer) => ({ answer, sentAt: Date.parse(answer.answerDate ?? '') || 0 }))
    .sort((a, b) => b.sentAt - a.sentAt)
    .slice(0, maxMessages)
    .map(({ answer }) => answer);

/** The published answers, newest first. Moderation sends a state, so each state loads them again. */
export function LiveMessageWall(props: ContentProps) {
  const { datasource, eventid, livesessionid, currentStep, livesessionstate, behavior, displayBloc } = props;
  const load = useCallback(
    () => datasource?.getPublishedAnswers(eventid, livesessionid, currentStep.id),
    [datasource, eventid, livesessionid, currentStep.id],
  );
  const { answers: published, status } = useOpenAnswers(load, [livesessionstate]);
  const messages = useMemo(() => published && newest(published), [published]);
  if (messages ? messages.length === 0 : status === 'error')
    return <AppTextLabel className="livewaiting bloc-lighttext" i18n="livesession.wall.waiting" />;
  return (
    <div className="livemessagewall">
      <div className="livemessagewall-columns">
        {messages?.map((message) => (
          <Message
            key={message.id}
            message={message}
            behavior={behavior}
            style={displayBloc.itemStyle ?? undefined}
          />
        ))}
      </div>
    </div>
  );
}
