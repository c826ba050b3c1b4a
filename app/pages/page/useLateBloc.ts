import { useEffect, useState } from 'react';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { UserState } from '#app/types/state.ts';
import type { Bloc } from '#app/types/templates.ts';
import { blocsCatalog } from '../blocRegistry.ts';
import { asyncBlocs } from '../loading/asyncBlocs.ts';
import { loadBlocsActions, mayLoadBloc } from '../loading/loadBlocs.ts';

/**
 * Whether a new page still waits for the module of its first bloc, which may add a header to the page. Rendered
 * without it, the page would move down a moment later.
 */
export function useLateBloc(bloc: Bloc | undefined, { currentUser }: UserState): boolean {
  const dispatch = useAppDispatch();
  const isLate = (type: string) => !blocsCatalog[type] && asyncBlocs[type] && mayLoadBloc(type, currentUser);
  const [lateType, setLateType] = useState(() => bloc?.content?.find(({ type }) => isLate(type))?.type);
  useEffect(() => {
    if (!lateType) return;
    // After a failure too: the bloc itself shows it, and offers the retry.
    const stopWaiting = () => setLateType(undefined);
    dispatch(loadBlocsActions.loadAsyncBloc(lateType)).then(stopWaiting, stopWaiting);
  }, [lateType, dispatch]);
  return lateType !== undefined;
}
