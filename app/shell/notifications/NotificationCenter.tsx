import { SideModal } from '#app/components/overlays/Modal.tsx';
import { AppHeaderNotifs, type AppHeaderNotifsProps } from './AppHeaderNotifs.tsx';

/** The notification panel, in its modal at the side of the screen. */
export function NotificationCenter({ show, ...props }: AppHeaderNotifsProps & { show: boolean | undefined }) {
  return (
    <SideModal
      className={`notifcentermodal bloctheme event-${props.event.detail?.id}`}
      show={show}
      onhide={props.onHide}
    >
      <AppHeaderNotifs {...props} />
    </SideModal>
  );
}
