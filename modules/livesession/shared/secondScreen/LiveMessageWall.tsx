import './LiveMessageWall.css';
import { type CSSProperties, useCallback, useEffect } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { ContentProps } from '../display/displayTypes.ts';
import type { OpenTextAnswer } from '../liveRecords.ts';
import type { StepBehavior } from '../stepDocuments.ts';
import { useOpenAnswers } from '../useOpenAnswers.ts';
import { fitType } from './fitType.ts';
import { shownCount, useMessageTurns } from './useMessageTurns.ts';

/** More than a screen holds. The others wait for their turn. */
const maxRendered = 60;

interface MessageProps {
  message: OpenTextAnswer;
  behavior: StepBehavior | null | undefined;
  style?: CSSProperties | undefined;
}

function Message({ message: { answer, displayName }, behavior, style }: MessageProps) {
  return (
    <figure className="livemessage card" style={style}>
      <blockquote>{answer?.question}</blockquote>
      {behavior?.config?.showPersonName && displayName && <figcaption>{displayName}</figcaption>}
    </figure>
  );
}

/** The answer that the moderator puts forward, above the step. */
export const ShownQuestion = (props: MessageProps) => (
  <div ref={fitType} className="shownquestion">
    <Message {...props} />
  </div>
);

/** Whether a message is cut off, or has more lines than leave room for as many others as the fewest lines do. */
function hidesMessages(columns: HTMLElement): boolean {
  if (columns.scrollHeight > columns.clientHeight + 1) return true;
  const count = shownCount(columns);
  const fit = columns.style.getPropertyValue('--fit');
  columns.style.setProperty('--fit', '0');
  const mostCount = shownCount(columns);
  columns.style.setProperty('--fit', fit);
  return count < mostCount;
}

const noMessages: OpenTextAnswer[] = [];

/** A moderator's decisions don't bring a state on every platform, so the wall also asks by itself, in milliseconds. */
const reloadInterval = 5000;

/** The published answers, newest first, in turns when there are many. Each state of the hub loads them again. */
export function LiveMessageWall(props: ContentProps) {
  const { datasource, eventid, livesessionid, currentStep, livesessionstate, behavior, displayBloc } = props;
  const load = useCallback(
    () => datasource?.getPublishedAnswers(eventid, livesessionid, currentStep.id),
    [datasource, eventid, livesessionid, currentStep.id],
  );
  const { answers: published, status, retry: reload } = useOpenAnswers(load, [livesessionstate]);
  useEffect(() => {
    const timer = setInterval(reload, reloadInterval);
    return () => clearInterval(timer);
  }, [reload]);
  const { element, queue, turn } = useMessageTurns(published ?? noMessages);
  const columnsRef = useCallback(
    (columns: HTMLDivElement) => {
      element.current = columns;
      return fitType(columns, hidesMessages);
    },
    [element],
  );
  if (published ? published.length === 0 : status === 'error')
    return <AppTextLabel className="livewaiting bloc-lighttext" i18n="livesession.wall.waiting" />;
  return (
    <div className="livemessagewall">
      <div key={turn} ref={columnsRef} className="livemessagewall-columns">
        {queue.slice(0, maxRendered).map((message) => (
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
