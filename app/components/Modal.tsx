import type { ReactNode } from 'react';
import { Popover, type PopoverProps } from './Popover.tsx';
import { modalLook, sideModalLook } from './PopoverManager.tsx';

export interface ModalProps {
  show?: boolean | undefined;
  /** The person wants it to close. */
  onhide?: PopoverProps['onhide'];
  className?: string | undefined;
  children?: ReactNode;
}

const withLook = ({ className = '', ...props }: ModalProps, look: typeof modalLook) => (
  <Popover
    {...props}
    transitionName={look.transitionName}
    className={`${look.className} ${className}`.trim()}
  />
);

/** Its content in the middle of the screen. */
export function Modal(props: ModalProps) {
  return withLook(props, modalLook);
}

/** Its content in a panel at the side of the screen. */
export function SideModal(props: ModalProps) {
  return withLook(props, sideModalLook);
}
