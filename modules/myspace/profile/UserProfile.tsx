/*
 * Shows the configured fields of the current user's profile and lets the user edit them in a
 * modal. The template id from the settings is resolved first; as long as that gives no template,
 * the section has no edit button.
 */
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { useProfileFormTemplate } from '#modules/networking/shared/profile/useProfileFormTemplate.ts';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';
import { ProfileModule } from './ProfileModule.tsx';
import { type ProfileFieldConfig, UserProfileFields } from './UserProfileFields.tsx';
import { UserProfileModal } from './UserProfileModal.tsx';

interface UserProfileSettings {
  /** Without it the profile cannot be edited. */
  formTemplateId: string;
  /**
   * Replaced by an empty list when the settings lack it, which leaves the heading with no fields
   * below.
   */
  fields: ProfileFieldConfig[];
}

const titleTextKey = 'networking.me.profile.userprofile.update';

export function UserProfile({ module, event, user, style }: MySpaceModuleProps<UserProfileSettings>) {
  const dispatch = useAppDispatch();
  const formtemplate = useProfileFormTemplate(module.formTemplateId).value;
  // Falsy without a template, which makes ProfileModule leave out its button. UserProfileModal can
  // therefore rely on receiving a template.
  const edit =
    formtemplate &&
    (() =>
      dispatch(
        messageActions.showModal(UserProfileModal, titleTextKey, { formtemplate }, 'userprofilemodal'),
      ));
  return (
    <ProfileModule
      className="userprofile"
      i18n="networking.me.profile.userprofile"
      style={style}
      onEdit={edit}
    >
      <UserProfileFields fields={module.fields ?? []} event={event} person={user.currentUser?.detail} />
    </ProfileModule>
  );
}
