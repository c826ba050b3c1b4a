import { useMemo } from 'react';
import { useDispatch } from 'react-redux';
import { bindActionCreators } from 'redux';

type BoundActions<A> = {
  [K in keyof A]: A[K] extends (...args: infer Args) => infer Action
    ? (...args: Args) => Action extends (...store: never[]) => infer Result ? Result : Action
    : never;
};

/** Binds a service's action creators to `dispatch`. The functions are stable across renders. */
export function useBoundActions<A extends object>(actions: A): BoundActions<A> {
  const dispatch = useDispatch();
  // The types of `bindActionCreators` don't support thunks.
  return useMemo(
    () => bindActionCreators(actions as never, dispatch) as BoundActions<A>,
    [actions, dispatch],
  );
}
