/*
 * Loads the module behind a bloc type and checks that the type is registered afterwards.
 * loadAsyncBloc doesn't consult mayLoadBloc, so asking first is up to the caller.
 */
import type { AppThunk, CurrentUser } from '#app/types/state.ts';
import { blocsCatalog } from '../blocRegistry.ts';
import { displayContent } from '../blocVisibility.ts';
import { asyncBlocs, asyncBlocsConditions } from './asyncBlocs.ts';
import { loadModule } from './moduleLoader.ts';

export function mayLoadBloc(type: string, user: CurrentUser | null | undefined): boolean {
  const condition = asyncBlocsConditions[type];
  return !condition || displayContent(user, condition.mustBeLogged, condition.mustBeRegistered);
}

/**
 * Keeps fulfilled promises as well as pending ones, so later calls for a type share the first
 * load.
 */
const loading = new Map<string, Promise<unknown>>();

export const loadBlocsActions = {
  /**
   * Loads the module of a bloc type. Rejects if that doesn't register the type. The promise is cached unless it
   * rejects.
   */
  loadAsyncBloc:
    (type: string): AppThunk<Promise<unknown>> =>
    (dispatch) => {
      const started = loading.get(type);
      if (started) return started;
      const source = asyncBlocs[type];
      // A type missing from `asyncBlocs` has no source, for which loadModule resolves with
      // undefined; the catalog check then rejects.
      const load = (typeof source === 'function' ? dispatch(source) : loadModule(source)).then(() => {
        if (!blocsCatalog[type]) throw new Error(`${source} does not register the bloc type "${type}"`);
      });
      loading.set(type, load);
      // This branch only clears the entry. Callers still see the failure, because `load` itself is
      // returned.
      load.catch(() => loading.delete(type));
      return load;
    },
};
