import { shallowEqual } from 'react-redux';
import { useAppSelector } from '#app/helpers/storeHooks.ts';

/** Selects the store slices that pages and the shell render from. */
export const useSlices = () =>
  useAppSelector(({ event, rootwebsite, user, i18n }) => ({ event, rootwebsite, user, i18n }), shallowEqual);
