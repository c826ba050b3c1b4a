import { ModalContent, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import { SurveyAnswersSummary } from './SurveyAnswersSummary.tsx';
import type { SessionEvaluationData } from './surveyStats.ts';

/** The content of the modal that `useSessionEvaluation` opens. */
export function SessionEvaluation({ data }: { data: SessionEvaluationData | null }) {
  // The modal has the event's class already. Repeated here, it would put the page's theme over the modal's.
  return (
    <ModalWithFooter className="contactpicker">
      <ModalContent>
        <div className="baseform">{data && <SurveyAnswersSummary {...data} />}</div>
      </ModalContent>
    </ModalWithFooter>
  );
}

SessionEvaluation.className = 'appmodalsessionevaluation';
