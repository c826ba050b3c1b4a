import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { ModalContent, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import { SurveyAnswersSummary } from './SurveyAnswersSummary.tsx';
import type { SessionEvaluationData } from './surveyStats.ts';

/** The content of the modal that `useSessionEvaluation` opens. */
export function SessionEvaluation({ data }: { data: SessionEvaluationData | null }) {
  const eventId = useAppSelector(({ event }) => event.eventid);
  return (
    <ModalWithFooter className={`contactpicker event-${eventId}`}>
      <ModalContent>
        <div className="baseform">{data && <SurveyAnswersSummary {...data} />}</div>
      </ModalContent>
    </ModalWithFooter>
  );
}

SessionEvaluation.className = 'appmodalsessionevaluation';
