import type { ActionPayloads, ActionType, AppAction } from '#app/types/actions.ts';

type Handlers<S> = { [T in ActionType]?: (state: S, payload: ActionPayloads[T]) => S };

/** Creates a slice reducer from a table of handlers. Other actions return the same slice, so nothing re-renders. */
export function createReducer<S>(initial: S, handlers: Handlers<S>) {
  return (state: S | undefined, action: AppAction): S => {
    const current = state === undefined ? initial : state;
    const handler = Object.hasOwn(handlers, action.type) ? handlers[action.type] : undefined;
    // The table pairs each type with its own payload, which the compiler can't follow through a union.
    return handler ? (handler as (state: S, payload: unknown) => S)(current, action.payload) : current;
  };
}
