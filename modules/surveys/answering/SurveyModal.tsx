import { SurveyAnswer, type SurveyAnswerProps } from './SurveyAnswer.tsx';
import { useEarlierAnswer } from './useEarlierAnswer.ts';

/** Opens at once, without a network too. The answer given on another device fills it in when it arrives. */
export function SurveyModal(props: Omit<SurveyAnswerProps, 'earlier'>) {
  const { surveyDefinition: survey, scopeid } = props;
  const earlier = useEarlierAnswer(survey, scopeid, !survey.allowMultipleAnswers);
  return <SurveyAnswer {...props} earlier={earlier} />;
}

SurveyModal.className = 'appmodalsurveyanswer';
