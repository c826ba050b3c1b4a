import { ClassNames } from '#app/shell/messages/modalLayout.tsx';

/** The class props that lay a form out as a modal with a footer. */
export const modalFormClasses = {
  className: ClassNames.modalWithFooter,
  sectionClassName: ClassNames.modalContent,
  footerClassName: ClassNames.modalFooter,
};
