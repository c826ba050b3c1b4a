/*
 * Builds the user part of the menu: the person with a logout button and personal links, or a
 * sign-in button, followed by the language choice. BuiltInUser picks the parts and hands its own
 * props on to them, and replaceable wraps it so that a different component can take its place. The
 * parts share onHide, which they call to close the menu when the user acts. Sign-in, logout and
 * opening a profile close the menu first, while choosing a language closes it afterwards.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useRouter } from '#app/components/router.tsx';
import { loginActions } from '#app/core/messages/userMessageService.ts';
import { actions as userActions } from '#app/core/user/userService.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { nameOrMail } from '#app/helpers/records/personName.ts';
import { RouterLink } from '#app/pages/links/RouterLink.tsx';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import { replaceable } from '#app/pages/replaceable.tsx';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import type { UserDetail } from '#app/types/records.ts';
import { useLanguageChoice } from '../useLanguageChoice.ts';
import { AppMenuUserProfile } from './AppMenuUserProfile.tsx';
import type { AppMenuProps, MenuPartProps } from './menuTypes.ts';

/** Shows the signed-in user with their personal links, or a sign-in button. */
function BuiltInUser(props: MenuPartProps) {
  const { user, event, rootwebsite, className, customContent: CustomContent } = props;
  const { detail } = event;
  const person = user.currentUser?.detail;
  // The event's configuration takes precedence, and the root website's counts only when no event
  // detail is loaded.
  const { supportedLanguages = [] } = (detail ?? rootwebsite?.detail)?.configuration?.global ?? {};
  // Without a person and an event there is neither a profile nor a sign-in button, so fewer than
  // two languages end the rendering here, before any custom content.
  if (!person && !detail && supportedLanguages.length < 2) return null;
  return (
    <div className="userbloc">
      <div className={classNames('appmenu-user', person && 'signedin', className)}>
        {person ? (
          <>
            <UserDetailLink {...props} person={person} />
            <AppMenuUserLogout {...props} />
            <AppMenuUserProfile {...props} />
          </>
        ) : (
          detail && <AppMenuUserLogin {...props} />
        )}
        <AppMenuLanguages {...props} />
        {CustomContent && <CustomContent {...props} />}
      </div>
    </div>
  );
}

/** @public Another build replaces the component through it. */
export const [AppMenuUserStatus, hookAppMenuUser] = replaceable<MenuPartProps>(BuiltInUser);

/**
 * Shows the name in one of three forms: plain text for the simple detail, a link with a clickable
 * bubble when the person has an id, or the bubble with plain text when there is no id to build a
 * page address from.
 */
function UserDetailLink({ person, menuTemplate, onHide }: AppMenuProps & { person: UserDetail }) {
  const { history } = useRouter();
  const urlservice = useInjected('urlservice');
  const name = nameOrMail(person);
  const plainName = (
    <div className="name" title={name}>
      {name}
    </div>
  );
  if (menuTemplate?.config.useSimpleDetail) {
    return (
      <div className="appmenu-user-detail">
        <div className="person-name">{plainName}</div>
      </div>
    );
  }
  const profile = person.id ? urlservice.pageUrl(`attendee/${person.id}`) : undefined;
  const openProfile = () => {
    onHide();
    // The fallback only satisfies the type, since openProfile is handed to the bubble only when
    // profile is set.
    history.push(profile ?? '');
  };
  return (
    <div className="appmenu-user-detail">
      <PersonBubble className="bloctheme" person={person} onClick={profile ? openProfile : undefined} />
      <div className="person-name">
        {profile ? (
          <RouterLink className="name" to={profile} onClick={onHide}>
            {name}
          </RouterLink>
        ) : (
          plainName
        )}
      </div>
    </div>
  );
}

/** Lets the menu close before the sign-in window opens, in milliseconds. */
const loginDelay = 100;

function AppMenuUserLogin({ onHide }: AppMenuProps) {
  const { showLogin } = useBoundActions(loginActions);
  const signIn = () => {
    onHide();
    // The timer isn't tied to the component, so the sign-in still starts when closing the menu has
    // unmounted this button.
    setTimeout(() => {
      // Nothing awaits the promise in a timer, so a failure has to be caught here or it becomes an
      // unhandled rejection.
      showLogin().catch((error) => getLogger('UI').error('cannot sign in', error));
    }, loginDelay);
  };
  return (
    <button type="button" className="appmenu-user-detail clickable" onClick={signIn}>
      <i className="icon velmar-user" />
      <AppTextLabel i18n="menu.anonymous" />
    </button>
  );
}

/**
 * Unlike the sign-in, this starts in the same click, without a delay after the menu closes.
 */
function AppMenuUserLogout({ onHide }: AppMenuProps) {
  const { logout } = useBoundActions(userActions);
  const signOut = () => {
    onHide();
    logout().catch((error) => getLogger('UI').error('cannot sign out', error));
  };
  return (
    <button type="button" className="logout clickable" onClick={signOut}>
      <AppTextLabel i18n="menu.logout" />
    </button>
  );
}

export function AppMenuLanguages({ i18n: { supported, currentLanguageCode }, onHide }: AppMenuProps) {
  const choose = useLanguageChoice();
  // The buttons come from the i18n state, not from the supportedLanguages that BuiltInUser checks,
  // so the list needs its own test for a real choice.
  if (!supported || supported.length < 2) return null;
  return (
    <div className="menu-languages">
      {supported.map((code) => (
        <button
          key={code}
          type="button"
          className="lng bloc-lightborder clickable"
          aria-current={code === currentLanguageCode || undefined}
          onClick={(event) => {
            // choose(code) returns a click handler, which is why it is called a second time with
            // the event.
            choose(code)(event);
            onHide();
          }}
        >
          {code}
        </button>
      ))}
    </div>
  );
}
