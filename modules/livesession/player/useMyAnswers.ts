/*
 * Merges the answers loaded from the server with those accepted since, so that a vote shows at
 * once and a reset can still remove it. A load remembers how many answers had been accepted when
 * it began, and only later ones are added to its result. When a post fails, the hook loads again
 * and compares counts to learn whether the answer arrived after all, and it keeps the doubt for
 * the next try if that load fails too.
 */
import { useRef, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import type { LiveSource } from '../data/liveDatasource.ts';
import { liveUserId } from '../data/liveUserId.ts';
import { useReloadable } from '../data/useReloadable.ts';
import type { AnswerBody, LiveAnswer } from '../shared/liveRecords.ts';

/** An answer whose response never came, and how often the server knew the same one before. */
interface Doubtful {
  stepId: string;
  answer: AnswerBody;
  countBefore: number;
}

/**
 * Two missing fields count as equal. The selection is compared in order, so "a,b" differs from
 * "b,a".
 */
const isSame = (a: AnswerBody, b: AnswerBody) =>
  a.question === b.question && a.keyword === b.keyword && a.selected?.join() === b.selected?.join();

/** This device's answers: those that the server knew at the last load, and those that it has accepted since. */
export function useMyAnswers({ datasource, eventid, livesessionid }: LiveSource) {
  const { i18n, translate } = useI18nResource();
  const userLng = i18n.currentLanguageCode ?? 'en';
  const [userId] = useState(() => liveUserId(livesessionid));
  const [accepted, setAccepted] = useState<LiveAnswer[]>([]);
  // A ref, because a load must read the current count when it starts and not the one of an earlier
  // render.
  const acceptedCount = useRef(0);

  const { value: stored, reload } = useReloadable(async () => {
    // Must be read before the request: an answer accepted while it runs may be missing from the
    // response.
    const acceptedBefore = acceptedCount.current;
    const answers = await datasource.getMyAnswers(eventid, livesessionid, userId);
    return { answers: Array.isArray(answers) ? answers : [], acceptedBefore };
  });

  // With three accepted and acceptedBefore at 2, only the third is added. Before the first load,
  // slice(undefined) keeps them all.
  const answers = [...(stored?.answers ?? []), ...accepted.slice(stored?.acceptedBefore)];
  const doubtful = useRef<Doubtful>(undefined);
  const countOf = (known: LiveAnswer[], stepId: string, answer: AnswerBody) =>
    known.filter((other) => other.liveSessionStepId === stepId && isSame(other.answer, answer)).length;

  /** Asks the server, because the response alone may have been lost. */
  async function hasArrived({ stepId, answer, countBefore }: Doubtful): Promise<boolean> {
    const known = (await reload())?.answers;
    // A successful load settles the doubt either way. After a failed one it stays, so the next
    // identical answer is checked before it is posted.
    if (known) doubtful.current = undefined;
    return known !== undefined && countOf(known, stepId, answer) > countBefore;
  }

  async function add(liveSessionStepId: string, answer: AnswerBody): Promise<void> {
    const earlier = doubtful.current;
    const isRepeated = earlier?.stepId === liveSessionStepId && isSame(earlier.answer, answer);
    if (isRepeated && (await hasArrived(earlier))) return;
    try {
      await datasource.addAnswers(eventid, livesessionid, liveSessionStepId, userId, userLng, answer);
    } catch (error) {
      const countBefore = countOf(answers, liveSessionStepId, answer);
      doubtful.current = { stepId: liveSessionStepId, answer, countBefore };
      // No record is added here, as the reload has already brought the answer in.
      if (await hasArrived(doubtful.current)) return;
      renderToast(
        translate(isRefusal(error) ? 'livesession.answer.refused' : 'livesession.answer.failed'),
        'error',
      );
      // The caller needs the failure too: it loads the live again, as the step may have closed.
      throw error;
    }
    const record = {
      eventId: eventid,
      liveSessionId: livesessionid,
      liveSessionStepId,
      userId,
      userLng,
      answer,
    };
    acceptedCount.current++;
    setAccepted((before) => [...before, record]);
  }

  return { answers, add, reload };
}
