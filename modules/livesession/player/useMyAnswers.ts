import { useRef, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import type { LiveSource } from '../data/liveDatasource.ts';
import { liveUserId } from '../data/liveUserId.ts';
import { useReloadable } from '../data/useReloadable.ts';
import type { AnswerBody, LiveAnswer } from '../shared/liveRecords.ts';

/** This device's answers: those that the server knew at the last load, and those that it has accepted since. */
export function useMyAnswers({ datasource, eventid, livesessionid }: LiveSource) {
  const { i18n, translate } = useI18nResource();
  const userLng = i18n.currentLanguageCode ?? 'en';
  const [userId] = useState(() => liveUserId(livesessionid));
  const [accepted, setAccepted] = useState<LiveAnswer[]>([]);
  const acceptedCount = useRef(0);

  const { value: stored, reload } = useReloadable(async () => {
    const acceptedBefore = acceptedCount.current;
    const answers = await datasource.getMyAnswers(eventid, livesessionid, userId);
    return { answers: Array.isArray(answers) ? answers : [], acceptedBefore };
  });

  async function add(liveSessionStepId: string, answer: AnswerBody): Promise<void> {
    try {
      await datasource.addAnswers(eventid, livesessionid, liveSessionStepId, userId, userLng, answer);
    } catch (error) {
      renderToast(translate('livesession.answer.failed'), 'error');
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

  return { answers: [...(stored?.answers ?? []), ...accepted.slice(stored?.acceptedBefore)], add, reload };
}
