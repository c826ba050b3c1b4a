import './AccessCodeGate.css';
import { type ReactNode, useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { Field } from '#app/components/controls/Field.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import { visibleText } from '#app/helpers/texts/typedText.ts';
import type { LiveSource } from '../data/liveDatasource.ts';
import { useReloadable } from '../data/useReloadable.ts';
import { LiveFailure, LiveLoader } from '../shared/display/LiveMessage.tsx';
import { fieldText } from '../shared/fieldText.ts';

const failureTexts = {
  refused: { textKey: 'livesession.secondscreenpassword.refused' },
  failed: { textKey: 'error.dataload' },
};

/** Renders its children once the server has accepted the access code, or when the live has none. */
export function AccessCodeGate({
  datasource,
  eventid,
  livesessionid,
  children,
}: LiveSource & { children: ReactNode }) {
  const [code, setCode] = useState('');
  const [outcome, setOutcome] = useState<'allowed' | 'refused' | 'failed'>();

  async function check(password: string) {
    const response = await datasource.allowSecondScreen(eventid, livesessionid, password);
    // An empty response resolves with the raw, truthy `Response`.
    return response?.allowed === true ? 'allowed' : 'refused';
  }
  async function submit() {
    try {
      setOutcome(await check(visibleText(code)));
    } catch (error) {
      getLogger('LiveSession').error('cannot check the access code', error);
      setOutcome('failed');
    }
  }
  // Retried while the server is out of reach, since a projector may have nobody at its keyboard.
  const withoutCode = useReloadable(() =>
    check('').catch((error) =>
      error instanceof Response && error.status < 500 && error.status !== 404
        ? 'refused'
        : Promise.reject(error),
    ),
  );

  if (outcome === 'allowed' || withoutCode.value === 'allowed') return children;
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
