import type { ReactNode } from 'react';
import { modalVariant, sideModalVariant, withVariant } from './modalVariants.ts';
import { Popover, type PopoverProps } from './Popover.tsx';

export interface ModalProps {
  show?: boolean | undefined;
  /** Called when the user asks to close it. */
  onhide?: PopoverProps['onhide'];
  className?: string | undefined;
  hasOwnUrl?: PopoverProps['hasOwnUrl'];
  children?: ReactNode;
}

/** A dialog centred on the screen. */
export function Modal(props: ModalProps) {
  return <Popover {...props} {...withVariant(modalVariant, props.className)} />;
}

/** A panel at the side of the screen. */
export function SideModal(props: ModalProps) {
  return <Popover {...props} {...withVariant(sideModalVariant, props.className)} />;
}
