import { useState } from 'react';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { UserState } from '#app/types/state.ts';
import type { Bloc } from '#app/types/templates.ts';
import { blocsCatalog } from '../blocRegistry.ts';
import { asyncBlocs, loadBlocsActions, mayLoadBloc } from '../loading/asyncBlocs.ts';

/**
 * Whether a new page still waits for the module of its first bloc, which may add a header to the page. Rendered
 * without it, the page would move down a moment later.
 */
export function useLateBloc(bloc: Bloc | undefined, { currentUser }: UserState): boolean {
  const dispatch = useAppDispatch();
  const isLate = (type: string) => !blocsCatalog[type] && Boolean(asyncBlocs[type]);
  const [type] = useState(
    () =>
      bloc?.content?.find((content) => isLate(content.type) && mayLoadBloc(content.type, currentUser))?.type,
  );
  const { status } = useAsync(() => dispatch(loadBlocsActions.loadAsyncBloc(type ?? '')), [type, dispatch], {
    enabled: type !== undefined,
    // The bloc itself shows the failure.
    onError: () => {},
  });
  return type !== undefined && isLate(type) && status !== 'error';
}
