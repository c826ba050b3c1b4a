import { useState } from 'react';
import { shallowEqual } from 'react-redux';
import type { BlocContentProps } from '#app/types/pages.ts';

type ItemInputs = Pick<BlocContentProps, 'user' | 'datacontext'>;

const withoutUserSlice = ({ datacontext }: ItemInputs) => ({ ...datacontext, userstate: undefined });

/**
 * A bloc's `user` and `datacontext`, with the same identity for as long as only the user's database changes. Pass them
 * to the items, so that adding one favourite does not re-render the whole list. The items' parts must then read that
 * database from the store.
 */
export function useItemInputs({ user, datacontext }: ItemInputs): ItemInputs {
  const current = { user, datacontext };
  const [kept, keep] = useState(current);
  if (shallowEqual(withoutUserSlice(kept), withoutUserSlice(current))) return kept;
  keep(current);
  return current;
}
