import { useDispatch, useSelector, useStore } from 'react-redux';
import type { AppDispatch, AppState, AppStore } from '#app/types/state.ts';

export const useAppSelector = useSelector.withTypes<AppState>();

export const useAppDispatch = useDispatch.withTypes<AppDispatch>();

/** For reading the state in a handler or an effect, without subscribing to it. */
export const useAppStore = useStore as () => AppStore;

/** The zone of the event's dates that have no offset. */
export const useEventTimeZone = () => useAppSelector(({ event }) => event.detail?.timeZone);
