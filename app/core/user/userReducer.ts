import { nameOrMail } from '#app/helpers/records/personName.ts';
import { createReducer } from '#app/helpers/reducer.ts';
import type { Person } from '#app/types/records.ts';
import type { UserState } from '#app/types/state.ts';

/** Whether the person is registered for the event; undefined when the record doesn't say. */
export function isPersonRegistered(person: Person | null | undefined): boolean | undefined {
  return person?.isRegistered;
}

/** The user signed in to the current event; `currentUser` is null for a visitor. */
export const userReducer = createReducer<UserState>(
  { currentUser: null, checked: false },
  {
    USER_CHECKED: (state) => ({ ...state, checked: true }),
    USER_SETCURRENT: (state, { detail, data }) => ({
      ...state,
      currentUser: {
        detail,
        fullname: nameOrMail(detail) || detail.id || '',
        data,
        stamp: new Date(),
        isRegistered: isPersonRegistered(detail),
      },
    }),
    USER_CLEARCURRENT: (state) => ({ ...state, currentUser: null, checked: false }),
    USER_DATACHANGED: (state) =>
      state.currentUser ? { ...state, currentUser: { ...state.currentUser, stamp: new Date() } } : state,
    USER_SYNCREADY: (state) => ({ ...state, isSyncReady: true }),
  },
);
