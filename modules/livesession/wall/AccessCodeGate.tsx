import './AccessCodeGate.css';
import { type ReactNode, useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { Field } from '#app/components/controls/Field.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { LiveSource } from '../data/liveDatasource.ts';
import { LiveLoader } from '../shared/display/LiveMessage.tsx';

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
    try {
      const response = await datasource.allowSecondScreen(eventid, livesessionid, password);
      // An empty response resolves with the raw, truthy `Response`.
      return response?.allowed === true ? 'allowed' : 'refused';
    } catch (error) {
      getLogger('LiveSession').error('cannot check the access code', error);
      return 'failed';
    }
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked once, as the page is keyed by its live
  const withoutCode = useAsync(() => check(''), []).value;

  if (outcome === 'allowed' || withoutCode === 'allowed') return children;
  if (!withoutCode) return <LiveLoader />;
  const failure = outcome ?? (withoutCode === 'failed' ? withoutCode : undefined);
  return (
    <div className="livesession-step message">
      <form className="card accesscode" onSubmit={(event) => event.preventDefault()}>
        <i className="velmar-lock bloc-accent" aria-hidden="true" />
        <Field
          label={<AppTextLabel i18n="livesession.secondscreenpassword" />}
          error={failure && <AppTextLabel i18n={failureTexts[failure].textKey} />}
        >
          {(control) => (
            <input
              {...control}
              type="password"
              autoComplete="off"
              value={code}
              onChange={({ target }) => setCode(target.value)}
            />
          )}
        </Field>
        <AsyncButton type="submit" onClick={() => check(code).then(setOutcome)}>
          <AppTextLabel i18n="livesession.secondscreenpassword.open" />
        </AsyncButton>
      </form>
    </div>
  );
}
