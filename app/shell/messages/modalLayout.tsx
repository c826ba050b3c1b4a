import './modalLayout.css';
import type { ReactNode } from 'react';
import { classNames } from '#app/helpers/classNames.ts';

/** Layout of a modal with buttons: scrolling content above a sticky footer. */

export const ClassNames = {
  modalWithFooter: 'modalwithfooter',
  modalContent: 'modalcontent bloc-defaultbg',
  modalFooter: 'modalfooter bloc-defaultbg bloc-lightborder',
};

interface ModalPartProps {
  className?: string | undefined;
  /** While a save is pending that closes the modal, since what is typed meanwhile would be lost. */
  inert?: boolean;
  children?: ReactNode;
}

const modalPart =
  (Element: 'div' | 'section' | 'footer', ownClasses: string) =>
  ({ className, inert, children }: ModalPartProps) => (
    <Element className={classNames(ownClasses, className)} inert={inert}>
      {children}
    </Element>
  );

export const ModalWithFooter = modalPart('div', ClassNames.modalWithFooter);
export const ModalContent = modalPart('section', ClassNames.modalContent);
export const ModalFooter = modalPart('footer', ClassNames.modalFooter);
