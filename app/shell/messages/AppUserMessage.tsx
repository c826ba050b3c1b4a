/*
 * Opens popovers for the message and modal entries in the store, and reports back when they close.
 * AppUserMessage gives each entry to usePopoverFor along with its own way of opening, and the hook
 * handles the rest of the entry's life. The views put the caller's component in a themed box and
 * pass it the popover's dismiss props. When that component calls onCompleted, the popover's handle
 * resolves, the entry is hidden and the caller's promise completes with the value.
 */
import './AppUserMessage.css';
import { type ComponentType, createElement, useEffect, useRef, useState } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { PopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { getVisualConfiguration } from '#app/data/storage/templateGetters.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type {
  DismissProps,
  EventState,
  MessageRecord,
  ModalRecord,
  PopoverHandle,
  PopoverManagerHandle,
} from '#app/types/state.ts';

/** Renders the store's current message and modal, and resolves their promises when they close. */
export function AppUserMessage({ event }: { event: EventState }) {
  const { currentMessage, currentModal } = useAppSelector((state) => state.usermessage);
  const { hideMessage, hideModal } = useBoundActions(messageActions);
  // Read once on mount, so a later change of the event's data doesn't alter the theme until the
  // host is mounted again.
  const [globalTheme] = useState(() => getVisualConfiguration(event.data)?.global);
  const container = useRef<PopoverManagerHandle>(null);
  const eventClass = `event-${event.detail?.id ?? 'ukn'}`;

  usePopoverFor(currentMessage, hideMessage, (entry) => {
    // The entry's own theme comes first, then the configured one, then a fixed default. Modals
    // have no such default and may go without a theme class.
    const theme = entry.props?.popovertheme ?? globalTheme?.popoverTheme ?? 'primarycolorbloc';
    const className = classNames('appuserpopover', eventClass);
    return container.current?.popoverPortal(entry.parentElt, Message, { entry, theme }, className);
  });
  usePopoverFor(currentModal, hideModal, (entry) => {
    const theme = entry.props?.modaltheme ?? globalTheme?.modalTheme;
    // A component can carry a static className, which is added to the modal's frame so that its
    // styles can reach outside its own content.
    const ownClass = (entry.component as { className?: string }).className;
    const className = classNames('appusermodal', eventClass, entry.modalClassName, ownClass);
    // A page can bring its own manager, and its modal then lives and dies with that page instead
    // of with this container.
    const manager = entry.popovermgr ?? container.current;
    return manager?.modalPortal(ModalMessage, { entry, theme }, className);
  });
  return (
    <div className="appusermessage-container">
      <PopoverManager ref={container} />
    </div>
  );
}

/**
 * Syncs a popover with a store entry: opens it once, closes it when the entry is hidden, and hides the entry
 * when it closes.
 */
function usePopoverFor<R extends ModalRecord>(
  entry: R | null,
  hide: () => void,
  open: (entry: R) => PopoverHandle | undefined,
): void {
  // Remembers which entry the open popover belongs to, because by the time it closes the store may
  // hold another one.
  const shown = useRef<{ entry: R; handle: PopoverHandle | undefined }>(undefined);
  const isMounted = useRef(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new entry may open a popover
  useEffect(() => {
    if (!entry?.show) {
      // Covers both a missing entry and one whose show flag was cleared, such as after hideModal.
      // Closing resolves the handle, so the promise is completed in the callback below rather than
      // here.
      shown.current?.handle?.close();
      return;
    }
    const handle = open(entry);
    shown.current = { entry, handle };
    handle?.then((value) => {
      // After an unmount, the next layout shows the pending entry again, unless its page had a manager for it.
      if (!isMounted.current && !entry.popovermgr) return;
      // If entry B has replaced A before A's popover resolves, hiding now would hide B. A's
      // promise is completed all the same, so its caller doesn't wait forever.
      if (shown.current?.entry === entry) hide();
      entry.promiseHandler.complete(value);
    }, entry.promiseHandler.error);
  }, [entry]);
  useEffect(() => {
    // Set again on mount and not just in useRef, because React's strict mode runs the cleanup and
    // then this effect once more with the same refs.
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
}

interface EntryProps<R extends MessageRecord> extends DismissProps {
  entry: R;
  theme?: string;
}

/**
 * Turns 'dark' into 'bloctheme-dark', and gives no class when there is no theme.
 */
const themeClass = (theme: string | undefined) => theme && `bloctheme-${theme}`;

// The entry's props override the popover's. Only the caller and its component know their types.
const renderEntry = (
  component: ComponentType<never>,
  { entry, theme, ...dismiss }: EntryProps<MessageRecord>,
) =>
  createElement(component as ComponentType<Record<string, unknown>>, { ...dismiss, theme, ...entry.props });

function Message(props: EntryProps<MessageRecord>) {
  return (
    <div className={classNames('appusermessage bloctheme', themeClass(props.theme))}>
      {renderEntry(props.entry.component, props)}
    </div>
  );
}

/**
 * Accepts three kinds of title: a string is a translation key, a component is rendered, and any
 * other object is taken as texts per language. An empty or missing title leaves the heading empty.
 */
function ModalTitle(props: EntryProps<ModalRecord>) {
  const { title } = props.entry;
  if (!title) return null;
  if (typeof title === 'string') return <AppTextLabel i18n={title} />;
  // A memoised component is an object, like a language bag.
  const isComponent = typeof title === 'function' || '$$typeof' in title;
  // A title component gets the same props as the modal's content, including the dismiss props, so
  // it can close the modal too.
  return isComponent ? renderEntry(title as ComponentType<never>, props) : <DynLabel i18n={title} />;
}

function ModalMessage(props: EntryProps<ModalRecord>) {
  const { theme, onCompleted } = props;
  const { translate } = useI18nResource();
  return (
    <div className={classNames('appusermessage app-content bloctheme', themeClass(theme))}>
      <header className="appusermessage-header modalheader bloc-defaultbg">
        <h3 className="title modaltitle bloc-accent">
          <ModalTitle {...props} />
        </h3>
        <div className="actions">
          <button
            type="button"
            className="btnclose iconbtn bloc-darkaccentbg"
            aria-label={translate('actions.close')}
            onClick={(event) => {
              claimClick(event);
              // Completing without a value resolves the caller's promise with undefined, which is
              // how callers tell a dismissal from an answer.
              onCompleted();
            }}
          >
            <i className="velmar-dialog-cancel" />
          </button>
        </div>
      </header>
      <section className="appusermessage-content">{renderEntry(props.entry.component, props)}</section>
    </div>
  );
}
