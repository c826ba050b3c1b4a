import { type DependencyList, useEffect, useMemo, useState } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import { coalesced } from './coalesced.ts';
import type { OpenTextAnswer } from './liveRecords.ts';

/**
 * A list of open answers, loaded again when one of `signals` changes; `load` must be stable. States can come faster
 * than responses, so loads take turns. Undefined until the first has ended; a failure keeps what is shown.
 */
export function useOpenAnswers(
  load: () => Promise<OpenTextAnswer[] | null | undefined> | undefined,
  signals: DependencyList,
): OpenTextAnswer[] | undefined {
  const [answers, setAnswers] = useState<OpenTextAnswer[]>();
  const reload = useMemo(
    () =>
      coalesced(async () => {
        try {
          const loaded = await load();
          setAnswers(Array.isArray(loaded) ? loaded : []);
        } catch (error) {
          getLogger('LiveSession').error('cannot load answers', error);
          setAnswers((shown) => shown ?? []);
        }
      }),
    [load],
  );
  useEffect(() => {
    reload();
  }, [reload, ...signals]);
  return answers;
}
