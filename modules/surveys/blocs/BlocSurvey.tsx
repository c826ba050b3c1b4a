/*
 * Puts a survey into a page, to be answered in place. `BlocSurvey` takes the survey from the
 * event's local data or has it fetched by id, and shows the form only to users who may answer.
 * `InlineSurvey` then loads the earlier answer, works out the prefilled values and hands both to
 * `SurveyAnswer`. A validated answer is dispatched through `sendSurveyAnswer`, and starting again
 * remounts `InlineSurvey`.
 */
import './BlocSurvey.css';
import { type ReactNode, useMemo, useState } from 'react';
import { Loader } from '#app/components/controls/Loader.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { fieldValuesFromQuery } from '#app/forms/templates/queryValues.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { parseFormQuery } from '#app/helpers/urls/queryString.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';
import { SurveyAnswer } from '../answering/SurveyAnswer.tsx';
import { sendSurveyAnswer } from '../answering/sendSurveyAnswer.ts';
import { useEarlierAnswer } from '../answering/useEarlierAnswer.ts';
import { inlineTarget, type SurveySettings, type SurveyTarget } from './findSurvey.ts';
import { missingStep } from './surveyActions.ts';
import { useSurvey } from './useSurvey.ts';

interface SurveyProperties extends SurveySettings {
  defaultValues?: OpenRecord;
  /** Precedes each field's key in the query of a link that prefills the survey. */
  fieldPrefix?: string;
}

type BlocSurveyProps = BlocContentProps<SurveyProperties>;

function prefill(
  survey: SurveyDefinition,
  properties: SurveyProperties | undefined,
  search: string | undefined,
) {
  const { defaultValues, fieldPrefix = '' } = properties ?? {};
  const form = {
    entityTemplate: survey.template,
    groups: survey.formTemplate?.groups,
    entityValue: defaultValues,
  };
  // With the prefix `q_`, the field `city` is looked up as `q_city`. Without a prefix, the field's
  // key is the parameter's name.
  const format = {
    keyOf: (key: string) => `${fieldPrefix}${key}`,
    listSeparator: ',',
    trueTexts: ['1', 'true'],
  };
  // The query comes last and wins: a default city of Rome and a link that says Oslo start the
  // survey with Oslo.
  const values = { ...defaultValues, ...fieldValuesFromQuery(parseFormQuery(search), form, format) };
  return Object.keys(values).length > 0 ? values : undefined;
}

/**
 * `isLocal` tells that the survey was found in the event's local data and didn't have to be
 * fetched.
 */
interface InlineSurveyProps extends BlocSurveyProps, SurveyTarget {
  survey: SurveyDefinition;
  isLocal: boolean;
  startAgain(): void;
}

function InlineSurvey(props: InlineSurveyProps) {
  const { survey, scope, scopeid, isLocal, template, location } = props;
  const dispatch = useAppDispatch();
  // Where several answers are allowed, the earlier one is loaded only for a local survey, as a
  // starting point for the next.
  const earlier = useEarlierAnswer(survey, scopeid, isLocal || !survey.allowMultipleAnswers);
  // Memoized because `useSurveyAnswers` derives its `origin` from `data`, and a new origin signals
  // that the answers were replaced. A new object on each render would send that signal without a
  // cause.
  const prefilled = useMemo(
    () => prefill(survey, template.properties, location?.search),
    [survey, template.properties, location?.search],
  );

  // A local survey must open without a network, so it doesn't wait for the earlier answer.
  const [isOpen, setOpen] = useState(isLocal);
  // Setting state while rendering makes React render again at once, without showing the loader in
  // between. Nothing sets the flag back, so a later reload of the earlier answer doesn't take the
  // open form away. A failed load also opens the survey, just without that answer.
  if (!isOpen && earlier.status !== 'loading') setOpen(true);
  if (!isOpen) return <Loader />;
  return (
    <SurveyAnswer
      surveyDefinition={survey}
      scope={scope}
      scopeid={scopeid}
      data={prefilled}
      earlier={earlier}
      disableCloseBtn
      startAgain={props.startAgain}
      onValidate={(change) => dispatch(sendSurveyAnswer(survey, change, scope, scopeid))}
    />
  );
}

/** A survey that is answered in the page. It is hidden from users who may not answer it. */
export function BlocSurvey(props: BlocSurveyProps) {
  const { properties } = props.template;
  const { context } = props.page;
  // For a survey named by id that isn't marked for offline use, the target holds only the scope
  // and its id, and `useSurvey` fetches the survey.
  const target = useEventData((data) => inlineTarget(data, properties ?? {}, context), [properties, context]);
  const [visits, setVisits] = useState(1);
  const { survey, status, retry } = useSurvey(target?.survey, properties?.surveyId);

  const inFrame = (content: ReactNode) => (
    <DynamicBloc {...props}>
      <BlocTitle {...props} />
      <div className="bloc-content">{content}</div>
    </DynamicBloc>
  );
  // Loading and failure are handled before the check for a missing survey, which would otherwise
  // hide the loader and the retry button.
  if (status === 'loading') return inFrame(<Loader />);
  if (status === 'error') return inFrame(<ErrorState onRetry={retry} />);
  if (!survey || missingStep(survey, props.user.currentUser?.detail)) return null;
  // The key gives each survey, subject and visit its own instance. Starting again turns `7#12#1`
  // into `7#12#2`, so React discards the old state and mounts a new form. `survey` follows the
  // spread of `target`, whose own survey is undefined when it was fetched.
  return inFrame(
    <InlineSurvey
      {...props}
      {...target}
      key={`${survey.id}#${target?.scopeid}#${visits}`}
      survey={survey}
      isLocal={Boolean(target?.survey)}
      startAgain={() => setVisits(visits + 1)}
    />,
  );
}
