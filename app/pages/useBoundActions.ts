import { useMemo } from 'react';
import { useDispatch } from 'react-redux';
import { bindActionCreators } from 'redux';

type BoundActions<A> = {
  [K in keyof A]: A[K] extends (...args: infer Args) => infer Action
    ? (...args: Args) => Action extends (...store: never[]) => infer Result ? Result : Action
    : never;
};

/** A service's actions as plain functions, the same ones at every draw. */
export function useBoundActions<A extends object>(actions: A): BoundActions<A> {
  const dispatch = useDispatch();
  // The library's types know plain actions only.
  return useMemo(
    () => bindActionCreators(actions as never, dispatch) as BoundActions<A>,
    [actions, dispatch],
  );
}
