/*
 * Asks for an e-mail address and lets the user go on once it is valid. The address itself is held
 * by the caller: typing sends the trimmed text out through onChange, it comes back as mail, and
 * its validity is worked out anew on each render. The only state kept here is whether a submission
 * has been tried, so that nobody is told off while still typing.
 */
import './wizard.css';
import { type FormEvent, type ReactNode, useRef, useState } from 'react';
import { Field } from '#app/components/controls/Field.tsx';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { trimText } from '#app/forms/trimTexts.ts';
import { ModalContent, ModalFooter } from '#app/shell/messages/modalLayout.tsx';
import { isMailAddress } from './mailAddress.ts';

interface MailStepProps {
  inputId: string;
  labelTextKey: string;
  mail: string;
  onChange(mail: string): void;
  /** Only called with a valid address. */
  onNext(): void;
  /** Rendered below the address. */
  children?: ReactNode;
}

/** The first step of adding a team member or a guest. */
export function MailStep({ inputId, labelTextKey, mail, onChange, onNext, children }: MailStepProps) {
  // Stays true once set, so after the first attempt the error comes and goes with the typing.
  const [wasSubmitted, setSubmitted] = useState(false);
  const input = useRef<HTMLInputElement>(null);
  const isValid = isMailAddress(mail);
  const showsError = wasSubmitted && !isValid;

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and load a new page.
    event.preventDefault();
    setSubmitted(true);
    // Leads the user back to the address when it is refused.
    if (isValid) onNext();
    else input.current?.focus();
  }

  return (
    <form className="mailstep" noValidate onSubmit={submit}>
      <LeaveGuard when={mail !== ''} />
      <ModalContent>
        <Field
          id={inputId}
          required
          label={<AppTextLabel i18n={labelTextKey} />}
          error={
            showsError && (
              <AppTextLabel i18n={mail ? 'fieldvalidation.invalid' : 'fieldvalidation.required'} />
            )
          }
        >
          {(control) => (
            <VelMarInput
              {...control}
              ref={input}
              type="email"
              autoComplete="off"
              className={showsError ? 'error' : undefined}
              value={mail}
              onChange={({ target }) => onChange(trimText(target.value))}
            />
          )}
        </Field>
        {children}
      </ModalContent>
      <ModalFooter>
        <button type="submit">
          <AppTextLabel i18n="actions.next" />
        </button>
      </ModalFooter>
    </form>
  );
}
