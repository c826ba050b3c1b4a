import { shallowEqual, useSelector } from 'react-redux';
import type { AppState } from '#app/types/state.ts';

/** The slices of the store that pages and the frames around them are drawn from. */
export const useSlices = () =>
  useSelector(
    ({ event, rootwebsite, user, i18n }: AppState) => ({ event, rootwebsite, user, i18n }),
    shallowEqual,
  );
