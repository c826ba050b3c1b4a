import './AppUserMessage.css';
import { type ComponentType, createElement, useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { NavBlocker } from '#app/components/overlays/NavBlocker.tsx';
import { PopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { getVisualConfiguration } from '#app/data/storage/templateGetters.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type {
  AppState,
  DismissProps,
  EventState,
  MessageRecord,
  ModalRecord,
  PopoverHandle,
  PopoverManagerHandle,
} from '#app/types/state.ts';

/** Shows the message and the modal that anyone in the app asks for, and answers with what became of them. */
export function AppUserMessage({ event }: { event: EventState }) {
  const { currentMessage, currentModal } = useSelector((state: AppState) => state.usermessage);
  const { hideMessage, hideModal } = useBoundActions(messageActions);
  const [look] = useState(() => getVisualConfiguration(event.data)?.global);
  const container = useRef<PopoverManagerHandle>(null);
  const eventClass = `event-${event.detail?.id ?? 'ukn'}`;

  useShown(currentMessage, hideMessage, (entry) => {
    const theme = entry.props?.popovertheme ?? look?.popoverTheme ?? 'primarycolorbloc';
    const className = classNames('appuserpopover', eventClass);
    return container.current?.popoverPortal(entry.parentElt, Message, { entry, theme }, className);
  });
  useShown(currentModal, hideModal, (entry) => {
    const theme = entry.props?.modaltheme ?? look?.modalTheme;
    const ownClass = (entry.component as { className?: string }).className;
    const className = classNames('appusermodal', eventClass, entry.modalClassName, ownClass);
    const manager = entry.popovermgr ?? container.current;
    return manager?.modalPortal(ModalMessage, { entry, theme }, className);
  });
  return (
    <div className="appusermessage-container">
      <PopoverManager ref={container} />
    </div>
  );
}

/** Opens each entry once, closes one that the store has hidden, and tells the store when one has closed. */
function useShown<R extends MessageRecord>(
  entry: R | null,
  hide: () => void,
  open: (entry: R) => PopoverHandle | undefined,
): void {
  const shown = useRef<{ entry: R; handle: PopoverHandle | undefined }>(undefined);
  const isMounted = useRef(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new entry alone opens anything
  useEffect(() => {
    if (!entry?.show) {
      shown.current?.handle?.close();
      return;
    }
    const handle = open(entry);
    shown.current = { entry, handle };
    handle?.then((value) => {
      // Another layout has taken this one's place, and shows what is still to be answered.
      if (!isMounted.current) return;
      if (shown.current?.entry === entry) hide();
      entry.promiseHandler.complete(value);
    }, entry.promiseHandler.error);
  }, [entry]);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
}

interface ShownProps<R extends MessageRecord> extends DismissProps {
  entry: R;
  theme?: string;
}

const themeClass = (theme: string | undefined) => theme && `bloctheme-${theme}`;

/** A link elsewhere closes what is open and leads on; going back only closes it. */
const CloseOnNavigation = ({ onCompleted }: DismissProps) => (
  <NavBlocker
    onBlocked={(_location, action) => {
      onCompleted();
      return action !== 'POP';
    }}
  />
);

// The entry's own props win over those of the popover; what they hold is between the caller and its component.
const drawEntry = (
  component: ComponentType<never>,
  { entry, theme, ...dismiss }: ShownProps<MessageRecord>,
) =>
  createElement(component as ComponentType<Record<string, unknown>>, { ...dismiss, theme, ...entry.props });

function Message(props: ShownProps<MessageRecord>) {
  return (
    <div className={classNames('appusermessage bloctheme', themeClass(props.theme))}>
      <CloseOnNavigation onCompleted={props.onCompleted} />
      {drawEntry(props.entry.component, props)}
    </div>
  );
}

function ModalTitle(props: ShownProps<ModalRecord>) {
  const { title } = props.entry;
  if (!title) return null;
  if (typeof title === 'string') return <AppTextLabel i18n={title} />;
  // A component behind a memo is an object, as a text per language is.
  const isComponent = typeof title === 'function' || '$$typeof' in title;
  return isComponent ? drawEntry(title as ComponentType<never>, props) : <DynLabel i18n={title} />;
}

function ModalMessage(props: ShownProps<ModalRecord>) {
  const { theme, onCompleted } = props;
  const { translate } = useI18nResource();
  return (
    <div className={classNames('appusermessage app-content bloctheme', themeClass(theme))}>
      <CloseOnNavigation onCompleted={onCompleted} />
      <header className="appusermessage-header bloc-defaultbg">
        <h3 className="title bloc-accent">
          <ModalTitle {...props} />
        </h3>
        <div className="actions">
          <button
            type="button"
            className="btnclose iconbtn bloc-darkaccentbg"
            aria-label={translate('actions.close')}
            onClick={(event) => {
              event.preventDefault();
              event.stopPropagation();
              onCompleted();
            }}
          >
            <i className="velmar-dialog-cancel" />
          </button>
        </div>
      </header>
      <section className="appusermessage-content">{drawEntry(props.entry.component, props)}</section>
    </div>
  );
}
