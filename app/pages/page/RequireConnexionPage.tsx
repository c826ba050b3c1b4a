/*
 * Tells a user whom a page doesn't admit what is missing, and offers the one button that helps.
 * Whether there is a current user settles both the text and the button: visitors are asked to sign
 * in, signed-in users to register. The prompt is exported separately from the full page around it.
 */
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useNoTitle } from '../head/PageMetadata.tsx';
import { LoginButton } from '../items/parts/SignInButtons.tsx';
import { useRegistration } from '../links/useRegistration.ts';
import type { PageProps } from './pageTypes.ts';

type RequireConnexionPageProps = Pick<PageProps, 'event' | 'user' | 'message' | 'registeredmessage'>;

/** Replaces a restricted page with a prompt to sign in or register. */
export function RequireConnexionPage(props: RequireConnexionPageProps) {
  useNoTitle();
  return (
    <div className="app-page requireconnexionpage">
      <div className={`messagebloc-wrapper bloctheme event-${props.event.detail?.id}`}>
        <RequireConnexion {...props} />
      </div>
    </div>
  );
}

export function RequireConnexion({ event, user, message, registeredmessage }: RequireConnexionPageProps) {
  // Each group has its own override: a signed-in user without registeredmessage gets
  // 'login.registrationrequired', even if message is set.
  const text = user.currentUser
    ? (registeredmessage ?? 'login.registrationrequired')
    : (message ?? 'login.required');
  return (
    <div className="messagebloc bloc-lightborder">
      <i className="medallion velmar-lock" aria-hidden="true" />
      <AppLabel i18n={text} defaultText={text} component="div" className="message" />
      <div className="actions">
        {user.currentUser ? <RegisterButton event={event} /> : <LoginButton template={null} />}
      </div>
    </div>
  );
}

/**
 * A component of its own because useRegistration is a hook: it runs on each render, not on click,
 * and RequireConnexion couldn't call it for signed-in users only.
 */
function RegisterButton({ event }: Pick<PageProps, 'event'>) {
  return (
    <button type="button" onClick={useRegistration(event)}>
      <AppTextLabel i18n="action.requireregistration.button" />
    </button>
  );
}
