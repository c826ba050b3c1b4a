import type { ComponentType } from 'react';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { createReducer } from '#app/helpers/reducer.ts';
import type {
  AppThunk,
  CallerProps,
  MessageRecord,
  ModalRecord,
  PopoverManagerHandle,
  PropsArguments,
  ResultOf,
  UserMessageState,
} from '#app/types/state.ts';
import type { Label } from '#app/types/texts.ts';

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

/** A hidden record is kept because its view may still be closing. */
function hidden<R extends MessageRecord>(record: R | null): R {
  // Without a record only `show` is set, which is the only property read while hidden.
  return { ...record, show: false } as R;
}

/** A promise for the value with which the shown component completes, and the functions that settle it. */
function deferredResult<T>() {
  const { promise, resolve, reject } = withResolvers<T>();
  return { promise, promiseHandler: { complete: resolve, error: reject } as MessageRecord['promiseHandler'] };
}

/** The shell supplies `theme`; the caller may choose another one than the event's. */
type MessageProps<Props> = Omit<CallerProps<Props>, 'theme'> & {
  theme?: string;
  popovertheme?: string;
  modaltheme?: string;
};

type ModalArguments<Props> = PropsArguments<
  MessageProps<Props>,
  [modalClassName?: string, parentElt?: Element | null, timeout?: number, popovermgr?: PopoverManagerHandle],
  [title: Label | ComponentType<Props> | null | undefined]
>;

export const actions = {
  /** Shows a component in a popover at an element of the page. */
  showMessage: <Props>(
    component: ComponentType<Props>,
    ...[props, parentElt, timeout]: PropsArguments<
      MessageProps<NoInfer<Props>>,
      [parentElt?: Element | null, timeout?: number]
    >
  ): AppThunk<Promise<ResultOf<Props>>> => {
    const { promise, promiseHandler } = deferredResult<ResultOf<Props>>();
    return (dispatch) => {
      dispatch({
        type: 'USERMESSAGE_SHOW',
        payload: {
          component: component as ComponentType<never>,
          props,
          parentElt,
          timeout,
          promiseHandler,
          show: true,
        },
      });
      return promise;
    };
  },
  hideMessage: () => ({ type: 'USERMESSAGE_HIDE' }) as const,
  /** Shows a component in a modal window. */
  showModal: <Props>(
    component: ComponentType<Props>,
    ...[title, props, modalClassName, parentElt, timeout, popovermgr]: ModalArguments<NoInfer<Props>>
  ): AppThunk<Promise<ResultOf<Props>>> => {
    const { promise, promiseHandler } = deferredResult<ResultOf<Props>>();
    return (dispatch) => {
      dispatch({
        type: 'USERMODAL_SHOW',
        payload: {
          component: component as ComponentType<never>,
          title: title as ModalRecord['title'],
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
