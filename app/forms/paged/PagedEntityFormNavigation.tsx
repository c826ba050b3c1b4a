/*
 * Draws the row of buttons below a paged form, with the message about an invalid page between
 * them. It keeps no state of its own: the caller's flags pick the buttons, and each press goes
 * straight to the caller's callback, which decides whether the page may turn.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { FormState } from '../formTypes.ts';

export interface PagedEntityFormNavigationProps {
  formstate?: FormState;
  showNext?: boolean;
  showValidate?: boolean;
  showPrevious?: boolean;
  displayInvalidFormMessage?: boolean;
  onNext(): void;
  onPrevious(): void;
  onValidate(): void;
  onCancel?(): void;
}

/** No button is ever disabled: pressing one on an invalid page is how the user learns what is missing. */
export function PagedEntityFormNavigation(props: PagedEntityFormNavigationProps) {
  const { translate } = useI18nResource();
  const isComputing = props.formstate?.isComputing;
  // `isBusy` only marks the button, by class and `aria-busy`. A press still runs the action, so
  // the callbacks themselves must hold the page while the form is computing. Cancel is given no
  // such mark.
  const button = (textKey: string, className: string, action?: () => void, isBusy?: boolean) => (
    <button
      type="button"
      className={classNames(className, isBusy && 'busy')}
      aria-busy={isBusy}
      onClick={() => action?.()}
    >
      {translate(textKey)}
    </button>
  );
  return (
    <div className="pagedentityformnav">
      <div className="left">
        {props.onCancel && button('form.cancel', 'cancel lightbtn', props.onCancel)}
        {props.showPrevious && button('form.previous', 'previous lightbtn', props.onPrevious, isComputing)}
      </div>
      {props.displayInvalidFormMessage && (
        <div className="formerror" role="alert">
          <div className="message">{translate('form.invalid')}</div>
        </div>
      )}
      <div className="right">
        {props.showNext && button('form.next', 'next', props.onNext, isComputing)}
        {props.showValidate && button('form.validate', 'validate', props.onValidate, isComputing)}
      </div>
    </div>
  );
}
