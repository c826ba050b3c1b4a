import type { ComponentType } from 'react';
import { createReducer } from '#app/helpers/reducer.ts';
import { withResolvers } from '#app/helpers/withResolvers.ts';
import type {
  AppThunk,
  MessageRecord,
  ModalRecord,
  PopoverManagerHandle,
  UserMessageState,
} from '#app/types/state.ts';

/** The one message and the one modal that the app shows at a time. */

export const userMessageReducer = createReducer<UserMessageState>(
  { currentMessage: null, currentModal: null },
  {
    USERMESSAGE_SHOW: (state, currentMessage) => ({ ...state, currentMessage }),
    USERMESSAGE_HIDE: (state) => ({ ...state, currentMessage: hidden(state.currentMessage) }),
    USERMODAL_SHOW: (state, currentModal) => ({ ...state, currentModal }),
    USERMODAL_HIDE: (state) => ({ ...state, currentModal: hidden(state.currentModal) }),
  },
);

/** What is hidden stays known: the view that shows it may still be closing. */
function hidden<R extends MessageRecord>(record: R | null): R {
  // Without a record only the flag is left, which is all that is read of a hidden one.
  return { ...record, show: false } as R;
}

/** A promise for the value with which the shown component completes, and the functions that settle it. */
function answer<T>() {
  const { promise, resolve, reject } = withResolvers<T | undefined>();
  return { promise, promiseHandler: { complete: resolve, error: reject } as MessageRecord['promiseHandler'] };
}

export const actions = {
  /** Shows a component in a popover at an element of the page. */
  showMessage: <T = unknown>(
    component: ComponentType<never>,
    props?: Record<string, unknown> | null,
    parentElt?: Element | null,
    timeout?: number,
  ): AppThunk<Promise<T | undefined>> => {
    const { promise, promiseHandler } = answer<T>();
    return (dispatch) => {
      dispatch({
        type: 'USERMESSAGE_SHOW',
        payload: { component, props, parentElt, timeout, promiseHandler, show: true },
      });
      return promise;
    };
  },
  hideMessage: () => ({ type: 'USERMESSAGE_HIDE' }) as const,
  /** Shows a component in a modal window. */
  showModal: <T = unknown>(
    component: ComponentType<never>,
    title?: ModalRecord['title'],
    props?: Record<string, unknown> | null,
    modalClassName?: string,
    parentElt?: Element | null,
    timeout?: number,
    popovermgr?: PopoverManagerHandle,
  ): AppThunk<Promise<T | undefined>> => {
    const { promise, promiseHandler } = answer<T>();
    return (dispatch) => {
      dispatch({
        type: 'USERMODAL_SHOW',
        payload: {
          component,
          title,
          props,
          modalClassName,
          parentElt,
          timeout,
          popovermgr,
          promiseHandler,
          show: true,
        },
      });
      return promise;
    };
  },
  hideModal: () => ({ type: 'USERMODAL_HIDE' }) as const,
};
