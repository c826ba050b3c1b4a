import { classNames } from '#app/helpers/classNames.ts';

/** Popovers that fill the window: a dialog in its middle, a panel at its side. */

interface PopoverLook {
  className: string;
  transitionName: string;
}

export const modalLook: PopoverLook = {
  className: 'popover-as-modal',
  transitionName: 'modalpopovertransition',
};

export const sideModalLook: PopoverLook = {
  className: 'popover-as-sidemodal',
  transitionName: 'sidemodalpopovertransition',
};

export const withLook = (look: PopoverLook, className: string | undefined): PopoverLook => ({
  ...look,
  className: classNames(look.className, className),
});
