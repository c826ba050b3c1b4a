/*
 * Asks for a sign-in and continues the registration afterwards. The button gives showLogin a
 * callback that sets hasTried, and the effect then moves on. Somebody who is already signed in
 * sees a text about that instead and can go on with the navigation below.
 */
import './personSteps.css';
import { useEffect, useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { moveOn, RegistrationStepNavbar } from '../steps/RegistrationStepNavbar.tsx';

/** Asks a visitor to sign in, and moves on once the attempt has ended, successfully or not. */
export function PersonRegistrationCreateAccount(props: RegistrationStepProps) {
  const { signedInUser: user, data, datasource } = props;
  // Kept as state so that moving on waits for a render after the attempt, rather than using the
  // props captured when the button was pressed.
  const [hasTried, setHasTried] = useState(false);
  // Runs after each render, and so works with the latest props.
  useEffect(() => {
    if (hasTried) moveOn(props);
  });
  return (
    <div className={classNames('registrationstep personcreateaccount', props.step.step.customCSSClass)}>
      {user ? (
        <AppLabel component="p" i18n="registration.alwayslogged" inject={user} />
      ) : (
        <div className="login">
          <AsyncButton onClick={() => datasource.showLogin(() => setHasTried(true), data.registered)}>
            <AppTextLabel i18n="registration.loginbutton" />
          </AsyncButton>
        </div>
      )}
      <RegistrationStepNavbar {...props} allowPrevious allowNext={Boolean(user)} />
    </div>
  );
}
