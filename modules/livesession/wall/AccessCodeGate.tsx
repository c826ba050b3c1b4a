/*
 * Holds back its children until the server lets the second screen open. A first check goes out
 * with an empty code: if it passes, the children appear at once, and if it is refused, the form
 * asks for a code. Codes from the form go through the same `check`, whose result is kept apart in
 * `outcome`, so either of the two can open the gate. Errors that say nothing about the code are
 * thrown on, to the loader's failure screen or to the form's own message.
 */
import './AccessCodeGate.css';
import { type ReactNode, useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { Field } from '#app/components/controls/Field.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import { visibleText } from '#app/helpers/texts/typedText.ts';
import type { LiveSource } from '../data/liveDatasource.ts';
import { useReloadable } from '../data/useReloadable.ts';
import { LiveFailure, LiveLoader } from '../shared/display/LiveMessage.tsx';
import { fieldText } from '../shared/fieldText.ts';

/**
 * Has no text for "allowed", because the gate has returned its children before the form could look
 * one up.
 */
const failureTexts = {
  refused: { textKey: 'livesession.secondscreenpassword.refused' },
  failed: { textKey: 'error.dataload' },
};

/** A 401 that survives the token's renewal is not a response any more. */
const isWrongCode = (error: unknown) =>
  error instanceof Response
    ? isRefusal(error) && error.status !== 404
    : error instanceof Error && error.message.startsWith('Unauthorized ');

/** Renders its children once the server has accepted the access code, or when the live has none. */
export function AccessCodeGate({
  datasource,
  eventid,
  livesessionid,
  children,
}: LiveSource & { children: ReactNode }) {
  const [code, setCode] = useState('');
  // Undefined until a code has been sent, so the form first appears without an error.
  const [outcome, setOutcome] = useState<'allowed' | 'refused' | 'failed'>();

  // Resolves to a verdict on the code and throws whatever is no verdict, such as a lost connection
  // or a 404.
  async function check(password: string) {
    try {
      const response = await datasource.allowSecondScreen(eventid, livesessionid, password);
      // One that isn't JSON comes unread.
      const verdict = response instanceof Response ? await response.text() : (response?.allowed ?? response);
      // Only an explicit false refuses. `{ allowed: false }` and the body "false" both become
      // 'false', while null becomes 'null' and an empty 204 becomes '', which count as allowed.
      return String(verdict) === 'false' ? 'refused' : 'allowed';
    } catch (error) {
      if (isWrongCode(error)) return 'refused';
      throw error;
    }
  }
  // Catches everything, so that a failed check leaves the form and the typed code in place for
  // another try.
  async function submit() {
    try {
      setOutcome(await check(visibleText(code)));
    } catch (error) {
      getLogger('LiveSession').error('cannot check the access code', error);
      setOutcome('failed');
    }
  }
  // Retried while the server is out of reach, since a projector may have nobody at its keyboard.
  const withoutCode = useReloadable(() => check(''));

  if (outcome === 'allowed' || withoutCode.value === 'allowed') return children;
  // A refusal is a value too, the string 'refused', so it gets past this condition to the form.
  // Only a check without any verdict ends in the failure or the loader.
  if (!withoutCode.value)
    return withoutCode.failure ? (
      <LiveFailure failure={withoutCode.failure} onRetry={withoutCode.reload} />
    ) : (
      <LiveLoader />
    );
  return (
    <div className="livesession-step message">
      <form className="card accesscode" onSubmit={(event) => event.preventDefault()}>
        <i className="velmar-lock bloc-accent" aria-hidden="true" />
        <Field
          label={<AppTextLabel i18n="livesession.secondscreenpassword" />}
          error={outcome && <AppTextLabel i18n={failureTexts[outcome].textKey} />}
        >
          {(control) => (
            <input
              {...control}
              ref={fieldText(code)}
              type="password"
              autoComplete="off"
              onChange={({ target }) => setCode(target.value)}
            />
          )}
        </Field>
        <AsyncButton type="submit" onClick={submit}>
          <AppTextLabel i18n="livesession.secondscreenpassword.open" />
        </AsyncButton>
      </form>
    </div>
  );
}
