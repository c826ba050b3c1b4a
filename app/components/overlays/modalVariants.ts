import { classNames } from '#app/helpers/classNames.ts';

/** Class and transition names of the centred modal and the side modal. */

interface ModalVariant {
  className: string;
  transitionName: string;
}

export const modalVariant: ModalVariant = {
  className: 'popover-as-modal',
  transitionName: 'modalpopovertransition',
};

export const sideModalVariant: ModalVariant = {
  className: 'popover-as-sidemodal',
  transitionName: 'sidemodalpopovertransition',
};

export const withVariant = (variant: ModalVariant, className: string | undefined): ModalVariant => ({
  ...variant,
  className: classNames(variant.className, className),
});
