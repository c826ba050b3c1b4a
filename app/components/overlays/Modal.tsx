import type { ReactNode } from 'react';
import { Popover, type PopoverProps } from './Popover.tsx';
import { modalLook, sideModalLook, withLook } from './popoverLooks.ts';

export interface ModalProps {
  show?: boolean | undefined;
  /** The person wants it to close. */
  onhide?: PopoverProps['onhide'];
  className?: string | undefined;
  children?: ReactNode;
}

/** Its content in the middle of the screen. */
export function Modal(props: ModalProps) {
  return <Popover {...props} {...withLook(modalLook, props.className)} />;
}

/** Its content in a panel at the side of the screen. */
export function SideModal(props: ModalProps) {
  return <Popover {...props} {...withLook(sideModalLook, props.className)} />;
}
