/*
 * Connects the shared profile form to a panel with a save button. The draft hook holds the edits
 * and performs the save, while this component turns the outcome into a toast, a message above the
 * form and a boolean for the panel.
 */
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { isRefusal } from '#app/helpers/refusal.ts';
import { ProfileForm } from '../shared/profile/ProfileForm.tsx';
import { useProfileDraft } from '../shared/profile/useProfileDraft.ts';
import { useSaveToast } from '../shared/profile/useSaveToast.ts';
import { ProfilePanel } from './ProfilePanel.tsx';
import type { ProfilePanelInputs } from './profileTypes.ts';

/** The profile form. Unlike the settings, it is saved straight to the server. */
export function BlocUserProfileDetail({ template }: ProfilePanelInputs) {
  const { isChanged, save, formProps } = useProfileDraft();
  const toast = useSaveToast();
  const [failureTextKey, setFailure] = useState<string>();

  async function onSave() {
    setFailure(undefined);
    try {
      // A save can also end without success and without an error; then no toast appears, and the
      // panel gets the falsy result.
      const isSaved = await save();
      if (isSaved) toast.saved();
      return isSaved;
    } catch (error) {
      toast.failed(error);
      // A refusal gets its own text; any other error is shown as a connection problem.
      setFailure(isRefusal(error) ? 'refused.profile' : 'userprofile.requireconnexion');
      return false;
    }
  }

  return (
    <ProfilePanel className="userprofiledetail" isChanged={isChanged} onSave={onSave}>
      {failureTextKey && <AppTextLabel component="p" className="networkerror" i18n={failureTextKey} />}
      <ProfileForm formTemplateId={template.properties?.formTemplateId} {...formProps} />
    </ProfilePanel>
  );
}
