import '../texts/register.ts';
import './WorkspaceModal.css';
import { type ComponentType, type ReactNode, useContext } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { PopoverContext } from '#app/components/overlays/PopoverContext.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { CallerProps, PropsArguments } from '#app/types/state.ts';
import { WorkspaceContext } from './partnerContext.ts';

interface WorkspaceModalProps {
  /** A text key, or the rendered title. */
  title: ReactNode;
  className?: string;
  headerClassName?: string;
  /** Usually a `ModalWithFooter`, or a form with `modalFormClasses`. */
  children: ReactNode;
}

/** The frame of every modal of the workspace: its theme, its title and its close button. */
export function WorkspaceModal({ title, className, headerClassName, children }: WorkspaceModalProps) {
  const { translate } = useI18nResource();
  const themeId = useContext(WorkspaceContext)?.configuration?.popins?.themeid;
  const popover = useContext(PopoverContext);
  const close = () => popover?.close();
  return (
    <div className={classNames('workspacemodal bloctheme', className, themeId && `bloctheme-${themeId}`)}>
      <header className={classNames('modalheader bloc-lightbg', headerClassName)}>
        <h3 className="title modaltitle bloc-accent">
          {typeof title === 'string' ? <AppTextLabel i18n={title} /> : title}
        </h3>
        <button type="button" className="iconbtn" aria-label={translate('actions.close')} onClick={close}>
          <i className="velmar-cancel" />
        </button>
      </header>
      <section>{children}</section>
    </div>
  );
}

/** Returns a function that opens a modal with the class `className` and resolves with its result. */
export function useOpenModal() {
  const popovermgr = useInjected('popovermgr');
  const eventId = useAppSelector((state) => state.event.eventid);
  return <Props,>(className: string, component: ComponentType<Props>, props: CallerProps<NoInfer<Props>>) => {
    const rest = [props, `${className} partnerwrkmodal event-${eventId}`];
    return popovermgr.modalPortal(component, ...(rest as PropsArguments<CallerProps<Props>, [string]>));
  };
}
