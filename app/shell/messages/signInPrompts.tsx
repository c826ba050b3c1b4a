/*
 * Provides two prompts that ask the user to sign in or to register before using a feature. Both
 * delegate to Prompt, which lays out the title, text and button, and they differ in their
 * translation keys and in what happens on acceptance. Accepting closes the message and then starts
 * the sign-in or the registration.
 */
import './signInPrompts.css';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { SignInPromptProps } from '#app/core/corePort.ts';
import { loginActions, actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useRegistration } from '#app/pages/links/useRegistration.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';

/** Prompts shown when a feature requires the user to sign in or register. */

interface PromptProps extends Pick<SignInPromptProps, 'message'> {
  textKey: string;
  titleTextKey: string;
  buttonTextKey: string;
  onAccept(): void;
}

/**
 * The default applies only when message is undefined, and textKey then serves as the text. A
 * string is rendered through AppLabel, and anything else is rendered as it is.
 */
function Prompt({ textKey, titleTextKey, buttonTextKey, message = textKey, onAccept }: PromptProps) {
  const { hideMessage } = useBoundActions(messageActions);
  return (
    <div className="appmodal requirelogin">
      <AppTextLabel i18n={titleTextKey} component="h2" className="modaltitle bloc-accent" />
      <div className="message">{typeof message === 'string' ? <AppLabel i18n={message} /> : message}</div>
      <div className="actions">
        <button
          type="button"
          onClick={() => {
            // Hiding acts on whatever message is current, so it comes before onAccept. In the
            // reverse order it could hide a message that onAccept has just shown.
            hideMessage();
            onAccept();
          }}
        >
          <AppTextLabel i18n={buttonTextKey} />
        </button>
      </div>
    </div>
  );
}

export function RequireLogin({ message }: SignInPromptProps) {
  const { showLogin } = useBoundActions(loginActions);
  const signIn = () => {
    showLogin().catch((error) => getLogger('UI').error('cannot sign in', error));
  };
  return (
    <Prompt
      textKey="action.requirelogin"
      titleTextKey="action.requirelogin.title"
      buttonTextKey="action.requirelogin.button"
      message={message}
      onAccept={signIn}
    />
  );
}

/**
 * useRegistration is a hook even though it is called within the JSX, so it must run on every
 * render and can't be moved into a condition or a click handler.
 */
export function RequireRegistration({ message, event }: SignInPromptProps) {
  return (
    <Prompt
      textKey="action.requireregistration"
      titleTextKey="action.requireregistration.title"
      buttonTextKey="action.requireregistration.button"
      message={message}
      onAccept={useRegistration(event)}
    />
  );
}
