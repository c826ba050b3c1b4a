import { useState } from 'react';
import { delay } from '#app/helpers/async/delay.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { UserState } from '#app/types/state.ts';
import type { Bloc } from '#app/types/templates.ts';
import { blocsCatalog } from '../blocRegistry.ts';
import { hasAsyncItemTemplatePart, loadAsyncItemTemplatePart } from '../items/itemTemplateParts.ts';
import { asyncBlocs, loadBlocsActions, mayLoadBloc } from '../loading/asyncBlocs.ts';
import { typesIn } from '../loading/typesIn.ts';

/** A slow network must not keep back what the page can show without the modules. */
const MAX_WAIT_MS = 1000;

/**
 * Whether a new page still waits for the modules of its first bloc. Rendered without them, the page would show what
 * follows the bloc, and move that away a moment later.
 */
export function useLateBloc(bloc: Bloc | undefined, { currentUser }: UserState): boolean {
  const dispatch = useAppDispatch();
  const [{ blocs, parts }] = useState(() => {
    const contents = bloc?.content?.filter(({ type }) => mayLoadBloc(type, currentUser)) ?? [];
    return {
      blocs: contents.map(({ type }) => type).filter((type) => !blocsCatalog[type] && asyncBlocs[type]),
      parts: [...typesIn(contents)].filter(hasAsyncItemTemplatePart),
    };
  });
  const { status } = useAsync(
    () =>
      Promise.race([
        // The bloc and its parts show their failures themselves.
        Promise.allSettled([
          ...blocs.map((type) => dispatch(loadBlocsActions.loadAsyncBloc(type))),
          ...parts.map(loadAsyncItemTemplatePart),
        ]),
        delay(MAX_WAIT_MS),
      ]),
    [blocs, parts, dispatch],
    { enabled: blocs.length + parts.length > 0 },
  );
  return status === 'loading';
}
