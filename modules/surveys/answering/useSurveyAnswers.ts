import { useMemo, useState } from 'react';
import { getSurvey } from '#app/data/storage/surveyAnswersDb.ts';
import { getDefaultValues } from '#app/forms/templates/defaultValues.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { readJson, removeKey, writeJson } from '#app/helpers/storage/keyValueStorage.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';

export interface SurveyAnswersSource {
  surveyDefinition: SurveyDefinition;
  /** The kind and the id of what the answer is about. */
  scope?: string | undefined;
  scopeid?: string | undefined;
  /** The answers to start from. They may arrive late, and never replace what the user has entered. */
  data?: OpenRecord | undefined;
}

/** The answers on screen. Every change is stored as a draft, which outlives the modal and a reload. */
export function useSurveyAnswers({ surveyDefinition: survey, scope, scopeid, data }: SurveyAnswersSource) {
  const eventId = useAppSelector(({ event }) => event.eventid);
  const personId = useAppSelector(({ user }) => user.currentUser?.detail.id);
  const draftKey = `survey#temp#${personId ?? 'anonymous'}#${survey.id}#${scope ?? 'global'}#${scopeid ?? ''}`;
  const draft = useMemo(() => readJson<OpenRecord>(draftKey), [draftKey]);
  const { value: sent } = useAsync(
    async () => (eventId && personId ? getSurvey(eventId, personId, survey.id, scope, scopeid) : []),
    [eventId, personId, survey.id, scope, scopeid],
    { enabled: !draft },
  );

  const latest = draft ?? data ?? sent?.[0]?.survey;
  const [edit, setEdit] = useState<{ answers: OpenRecord; origin: OpenRecord | undefined }>();
  const origin = edit ? edit.origin : latest;
  const groups = survey.formTemplate?.groups;
  const initial = useMemo(() => ({ ...getDefaultValues(groups), ...origin }), [groups, origin]);

  return {
    answers: edit?.answers ?? initial,
    /** Changes when the answers are replaced by something other than the user's input. */
    origin,
    draftKey,
    setAnswers(answers: OpenRecord) {
      setEdit({ answers, origin });
      writeJson(draftKey, answers);
    },
    /** A person's only answer stays for editing. A visitor's must not be shown to the device's next user. */
    markSent() {
      if (survey.allowMultipleAnswers || !personId) removeKey(draftKey);
    },
  };
}
