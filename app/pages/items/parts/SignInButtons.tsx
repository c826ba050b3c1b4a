/*
 * Draws the login and logout controls of item templates. LoginButton and LogoutButton take the
 * template, get their actions through useBoundActions and hand both to a component that works from
 * props alone. The login side also reads the user slice, because its label and click handler
 * appear only once `checked` is true.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { Loader } from '#app/components/controls/Loader.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { loginActions } from '#app/core/messages/userMessageService.ts';
import { actions as userActions } from '#app/core/user/userService.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { UserState } from '#app/types/state.ts';
import { useBoundActions } from '../../useBoundActions.ts';
import type { ItemTemplateProps } from '../itemTypes.ts';

/** Sign-in and sign-out buttons. Each stays busy until its action settles. */

type ButtonProps = Pick<ItemTemplateProps, 'template'>;

/**
 * The text of the template's first field. It is undefined when the template, its fields or the
 * first entry is missing, so both labels below pass a `textKey` as well.
 */
const getText = ({ template }: ButtonProps) => template?.fields?.[0]?.text;

interface LoginButtonProps extends ButtonProps {
  userstate: Pick<UserState, 'checked'>;
  loginActions: { showLogin(): Promise<void> };
}

export function LoginButtonComponent({ userstate, loginActions: { showLogin }, ...props }: LoginButtonProps) {
  // Until `checked` is true the button holds a loader and has no `onClick`, so a click cannot call
  // showLogin yet.
  if (!userstate.checked) {
    return (
      <AsyncButton>
        <Loader />
      </AsyncButton>
    );
  }
  return (
    <AsyncButton onClick={() => showLogin()}>
      <DynLabel i18n={getText(props)} textKey="login" />
    </AsyncButton>
  );
}

export function LoginButton({ template }: ButtonProps) {
  const userstate = useAppSelector(({ user }) => user);
  const actions = useBoundActions(loginActions);
  return <LoginButtonComponent template={template} userstate={userstate} loginActions={actions} />;
}

interface LogoutButtonProps extends ButtonProps {
  userActions: { logout(): Promise<unknown> };
}

export const LogoutButtonComponent = ({ userActions: { logout }, ...props }: LogoutButtonProps) => (
  <AsyncButton onClick={() => logout()}>
    <DynLabel i18n={getText(props)} textKey="Je me déconnecte" />
  </AsyncButton>
);

export function LogoutButton({ template }: ButtonProps) {
  return <LogoutButtonComponent template={template} userActions={useBoundActions(userActions)} />;
}
