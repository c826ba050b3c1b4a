/*
 * Lets the user switch networking on or off and, while it is on, see and edit their preferences.
 * Consent is read from the stored person and changed through the action queue, while the
 * preferences open in a modal of their own. Until consent is given, a text explaining it stands in
 * their place.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { checkIfNetworkingAllowed } from '#app/data/checkIfNetworkingAllowed.ts';
import { actions as actionQueueActions } from '#app/data/queue/actionQueueService.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { PersonPreferences } from '#modules/networking/shared/preferences/PersonPreferences.tsx';
import { useSaveToast } from '#modules/networking/shared/profile/useSaveToast.ts';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';
import { NetworkingDomainsModal } from './NetworkingDomainsModal.tsx';
import { ProfileModule, SettingToggle } from './ProfileModule.tsx';

/**
 * Titles both the module and the modal opened from it, so the two read alike.
 */
const preferencesTextKey = 'networking.me.profile.networking.preferences';

/** The user's consent to networking and, once it is given, their interests. */
export function Networking({ event, user, style }: MySpaceModuleProps) {
  const dispatch = useAppDispatch();
  const toast = useSaveToast();
  const person = user.currentUser?.detail;
  const isEligible = checkIfNetworkingAllowed(event.detail?.configuration?.networking, person, false);
  // Nothing is shown to someone who is not registered or whom the event's networking settings rule
  // out. The return comes after the hooks, because React needs them to run in the same order on
  // every render.
  if (!person?.isRegistered || !isEligible) return null;
  const editPreferences = () =>
    dispatch(
      messageActions.showModal(NetworkingDomainsModal, preferencesTextKey, {}, 'networkingpreferencesmodal'),
    );
  // The switch is given the stored consent, where a missing value counts as off. If the change
  // cannot be made, the catch reports it in a toast.
  return (
    <div style={style}>
      <ProfileModule className="networking" i18n="networking.me.profile.networking">
        <div className="allownetworking">
          <SettingToggle
            i18n="networking.me.profile.networking.allow"
            checked={Boolean(person.allowNetworking)}
            onChange={(isOn) => dispatch(actionQueueActions.allowNetworking(isOn)).catch(toast.failed)}
          />
          {!person.allowNetworking && (
            <AppTextLabel
              component="p"
              className="bloc-lighttext"
              i18n="networking.me.profile.networking.desc"
            />
          )}
        </div>
      </ProfileModule>
      {person.allowNetworking && (
        <ProfileModule i18n={preferencesTextKey} onEdit={editPreferences}>
          <PersonPreferences template={null} user={user.currentUser} isOwn />
        </ProfileModule>
      )}
    </div>
  );
}
