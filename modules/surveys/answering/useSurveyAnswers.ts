import { useMemo, useRef, useState } from 'react';
import type { AnswerChange } from '#app/data/endpoints/ownSurveyAnswer.ts';
import { discardRefused, type RefusedAction, useRefused } from '#app/data/queue/refusedActions.ts';
import { getSurvey } from '#app/data/storage/surveyAnswersDb.ts';
import { withoutComputed } from '#app/forms/templates/computedProperties.ts';
import { getDefaultValues } from '#app/forms/templates/defaultValues.ts';
import { trimTexts } from '#app/forms/trimTexts.ts';
import { runExclusive } from '#app/helpers/async/runExclusive.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { mergeChanges } from '#app/helpers/records/mergeChanges.ts';
import { readJson, removeKey, writeJson } from '#app/helpers/storage/keyValueStorage.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';
import type { EarlierAnswer } from './useEarlierAnswer.ts';

export interface SurveyAnswersSource {
  surveyDefinition: SurveyDefinition;
  /** The kind and the id of what the answer is about. */
  scope?: string | undefined;
  scopeid?: string | undefined;
  /** What to start from without an earlier answer. One of several answers starts from both, and this takes precedence. */
  data?: OpenRecord | undefined;
  earlier: EarlierAnswer;
}

interface Draft {
  answers: OpenRecord;
  /** What the user's changes were made to, or what was sent since. */
  before?: OpenRecord | undefined;
}

const beforeKey = (draftKey: string) => `${draftKey}#before`;

function readDraft(key: string): Draft | undefined {
  const answers = readJson<OpenRecord>(key);
  return answers && { answers, before: readJson<OpenRecord>(beforeKey(key)) };
}

function writeDraft(key: string, { answers, before }: Draft): void {
  writeJson(key, answers);
  writeJson(beforeKey(key), before);
}

/** An answer that the platform has refused is as good as unsent, unless it was changed since. */
function withRefused(
  draft: Draft | undefined,
  refused: RefusedAction<'surveyanswer'> | undefined,
  survey: SurveyDefinition,
): Draft | undefined {
  const isChanged = draft && JSON.stringify(draft.answers) !== JSON.stringify(draft.before);
  if (!refused || isChanged) return draft;
  const { answer, earlier } = refused.payload;
  return { answers: withoutComputed(answer, survey.formTemplate?.computedProperties), before: earlier };
}

/** The answers on screen. Every change is stored as a draft, which outlives the modal and a reload. */
export function useSurveyAnswers(source: SurveyAnswersSource) {
  const { surveyDefinition: survey, scope, scopeid, data } = source;
  const earlier = source.earlier.value;
  const eventId = useAppSelector(({ event }) => event.eventid);
  const personId = useAppSelector(({ user }) => user.currentUser?.detail.id);
  const draftKey = `survey#temp#${personId ?? 'anonymous'}#${survey.id}#${scope ?? 'global'}#${scopeid ?? ''}`;
  const refused = useRefused('surveyanswer').filter(
    ({ payload }) => payload.surveyId === survey.id && (payload.relatedTo ?? undefined) === scopeid,
  );
  const lastRefused = refused.at(-1);
  const draft = useMemo(
    () => withRefused(readDraft(draftKey), lastRefused, survey),
    [draftKey, lastRefused, survey],
  );
  const { value: queued } = useAsync(
    async () => (eventId && personId ? getSurvey(eventId, personId, survey.id, scope, scopeid) : []),
    [eventId, personId, survey.id, scope, scopeid],
    { enabled: !draft },
  );

  const known = earlier ?? queued?.[0]?.survey;
  const origin = useMemo(() => {
    if (!known) return data;
    const answered = withoutComputed(known, survey.formTemplate?.computedProperties);
    return survey.allowMultipleAnswers ? { ...answered, ...data } : answered;
  }, [known, survey, data]);
  const groups = survey.formTemplate?.groups;
  const initial = useMemo(() => ({ ...getDefaultValues(groups), ...origin }), [groups, origin]);

  const [edit, setEdit] = useState<Draft>();
  const edited = edit ?? draft;
  const answers = useMemo(() => {
    if (!edited || !earlier) return edited?.answers ?? initial;
    // What an earlier version has stored may have been sent long ago.
    return edited.before
      ? mergeChanges(edited.before, edited.answers, initial)
      : { ...edited.answers, ...origin };
  }, [edited, earlier, initial, origin]);
  const before = earlier || !edited ? initial : (edited.before ?? edited.answers);

  /** What was sent last. An answer that is given on another device from then on is newer than the draft. */
  const sent = useRef<OpenRecord>(undefined);
  const sentOrBefore = () => (lastRefused ? before : (sent.current ?? before));
  const replacesEarlier = Boolean(personId) && !survey.allowMultipleAnswers;

  return {
    answers,
    /** The platform has refused what was sent last. */
    isRefused: lastRefused !== undefined,
    /** Changes when the answers are replaced by something other than the user's input. */
    origin,
    setAnswers(next: OpenRecord) {
      setEdit({ answers: next, before });
      writeDraft(draftKey, { answers: next, before: sentOrBefore() });
    },
    /** Sends the answers so far, or all of them. One at a time, so that a part cannot arrive after the whole. */
    async send(submit: (change: AnswerChange) => Promise<unknown>, computed?: OpenRecord | null) {
      writeDraft(draftKey, { answers, before: sentOrBefore() });
      const answer = trimTexts({ ...answers, ...computed });
      const replaced = replacesEarlier ? (earlier ?? before) : undefined;
      await runExclusive(draftKey, () => submit({ answer, earlier: replaced }));
      await discardRefused(refused);
      sent.current = answers;
      // A person's only answer stays for editing. A visitor's must not be shown to the device's next user.
      if (replacesEarlier) writeJson(beforeKey(draftKey), answers);
      else for (const key of [draftKey, beforeKey(draftKey)]) removeKey(key);
    },
  };
}
