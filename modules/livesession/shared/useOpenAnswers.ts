import { type DependencyList, useEffect, useMemo, useState } from 'react';
import type { AsyncState } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { coalesced } from './coalesced.ts';
import type { OpenTextAnswer } from './liveRecords.ts';

/**
 * A list of open answers, loaded again when one of `signals` changes; `load` must be stable. States can come faster
 * than responses, so loads take turns. A failure keeps what is shown.
 */
export function useOpenAnswers(
  load: () => Promise<OpenTextAnswer[] | null | undefined> | undefined,
  signals: DependencyList,
): Pick<AsyncState<unknown>, 'status' | 'retry'> & { answers: OpenTextAnswer[] | undefined } {
  const [answers, setAnswers] = useState<OpenTextAnswer[]>();
  const [status, setStatus] = useState<'loading' | 'success' | 'error'>('loading');
  const reload = useMemo(
    () =>
      coalesced(async () => {
        try {
          const loaded = await load();
          setAnswers(Array.isArray(loaded) ? loaded : []);
          setStatus('success');
        } catch (error) {
          getLogger('LiveSession').error('cannot load answers', error);
          setStatus('error');
        }
      }),
    [load],
  );
  useEffect(() => {
    reload();
  }, [reload, ...signals]);
  return { answers, status, retry: reload };
}
