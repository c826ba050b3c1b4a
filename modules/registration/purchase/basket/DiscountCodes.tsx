/*
 * Handles the one discount code of an order: a field to type it in, or the applied code with a
 * button to remove it. A submitted code goes to the datasource, and only a valid one is stored in
 * the shared data. Throughout, the row reports to its parent whether typed text is still waiting
 * for a verdict, which the parent uses to hold back Next.
 */
import { type FormEvent, type RefObject, useEffect, useId, useLayoutEffect, useRef, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import { visibleText } from '#app/helpers/texts/typedText.ts';
import type { RegistrationStepProps } from '../../registrationTypes.ts';
import type { CodeStatus } from './useDiscountRow.ts';

interface Props extends Pick<RegistrationStepProps, 'data' | 'updateData' | 'datasource'> {
  ref: RefObject<HTMLFormElement | null>;
  /** Applied when the row appears, unless there is a code already. */
  initialCode?: string;
  onStatus(status: CodeStatus): void;
  onAddNewValidDiscountCode?(): void;
  onClearDiscountCode?(): void;
}

const problemTexts = {
  invalid: 'registration.personpurchase.discountcode.invalid',
  failed: 'registration.personpurchase.discountcode.failed',
};

export function DiscountCodes(props: Props) {
  const { data, updateData, datasource, initialCode, onStatus, ref: row } = props;
  const { translate } = useI18nResource();
  const id = useId();
  // The data holds a list, but this row reads its first entry and writes lists of at most one.
  const [code] = data.discountCodes ?? [];
  // Read on the first render alone; a later initialCode does not overwrite what the user typed.
  const [text, setText] = useState(code ? '' : (initialCode ?? ''));
  const [status, setStatus] = useState<'idle' | 'checking' | keyof typeof problemTexts>('idle');
  const typed = visibleText(text);
  // The last text that was found invalid, so that it does not keep blocking the purchase.
  const [judged, setJudged] = useState('');
  // Typing "AB" gives 'typed'; once "AB" is found invalid it equals `judged` and the row is
  // settled, until an edit to "ABC" makes it 'typed' again. A check that failed without a verdict
  // leaves `judged` alone, so the text still counts as unchecked.
  const codeStatus =
    status === 'checking' ? status : !code && typed && typed !== judged ? 'typed' : 'settled';
  // A layout effect runs before the browser paints, so the parent hears of the new status before
  // the user sees the row change.
  useLayoutEffect(() => onStatus(codeStatus), [onStatus, codeStatus]);

  function setCodes(discountCodes: string[]) {
    // The control that has the focus is about to be replaced.
    const hadFocus = row.current?.contains(document.activeElement);
    // Focus goes to the first control of the new content: the remove button after a code was
    // added, the text field after it was cleared.
    updateData(
      { discountCodes },
      () => hadFocus && row.current?.querySelector<HTMLElement>('input, button')?.focus(),
    );
  }

  function clearDiscount() {
    setCodes([]);
    props.onClearDiscountCode?.();
  }

  async function addDiscountCode(event?: FormEvent) {
    event?.preventDefault();
    // Pressing Enter in the field submits the form as well, so a second request during a check is
    // stopped here and not by the look of the button.
    if (!typed || status === 'checking') return;
    setStatus('checking');
    try {
      const { isValid } = await datasource.checkDiscount(typed);
      // Thrown so that it ends in the catch below; the falsy value would otherwise pass for an
      // invalid code.
      if (isValid === undefined) throw new Error('the response has no verdict');
      setStatus(isValid ? 'idle' : 'invalid');
      setJudged(isValid ? '' : typed);
      if (!isValid) return;
      setText('');
      setCodes([typed]);
      props.onAddNewValidDiscountCode?.();
    } catch (error) {
      getLogger('UI').warn('a discount code could not be checked', error);
      // A refusal is a verdict on the code, while other errors say nothing about it and leave it
      // open to another try.
      if (isRefusal(error)) setJudged(typed);
      setStatus(isRefusal(error) ? 'invalid' : 'failed');
    }
  }

  const isFirstShow = useRef(true);
  // Has no dependency list and so runs after every render, but the ref lets just the first run
  // submit. With no initial code, addDiscountCode returns at once.
  useEffect(() => {
    if (isFirstShow.current) void addDiscountCode();
    isFirstShow.current = false;
  });

  const problem = (status === 'invalid' || status === 'failed') && problemTexts[status];
  const label = `${translate('registration.personpurchase.basket.discountcode')} : `;
  return (
    <form ref={row} className="discountcodes" onSubmit={addDiscountCode}>
      {problem && (
        <p id={`${id}-problem`} className="discounterror" role="alert">
          {translate(problem)}
        </p>
      )}
      {code ? (
        <>
          <span className="label">{label}</span>
          <span className="discountcode bloc-accent">
            <i className="velmar-tag" aria-hidden="true" />
            {code}
            <button
              type="button"
              className="iconbtn"
              aria-label={translate('registration.personpurchase.discountcode.clear', { code })}
              onClick={clearDiscount}
            >
              <i className="velmar-cancel" aria-hidden="true" />
            </button>
          </span>
        </>
      ) : (
        <>
          <label className="label" htmlFor={id}>
            {label}
          </label>
          <input
            id={id}
            type="text"
            autoComplete="off"
            autoCapitalize="characters"
            spellCheck={false}
            aria-invalid={status === 'invalid'}
            aria-describedby={problem ? `${id}-problem` : undefined}
            value={text}
            onChange={(event) => setText(event.target.value)}
          />
          <button
            type="submit"
            className={classNames('lightbtn asyncbutton', status === 'checking' && 'busy')}
            aria-busy={status === 'checking'}
          >
            <AppTextLabel i18n="registration.personpurchase.adddiscountcode" />
          </button>
        </>
      )}
    </form>
  );
}
