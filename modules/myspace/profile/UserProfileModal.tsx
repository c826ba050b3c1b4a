/*
 * Edits the user's profile in a modal, working on a draft from useProfileDraft. The form reads and
 * changes the draft through formProps, and the save button is enabled only while the draft is both
 * changed and valid. A successful save closes the modal and reports true.
 */
import { useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { DismissProps } from '#app/types/state.ts';
import { LoadedProfileForm } from '#modules/networking/shared/profile/ProfileForm.tsx';
import { useProfileDraft } from '#modules/networking/shared/profile/useProfileDraft.ts';
import type { ProfileFormTemplate } from '#modules/networking/shared/profile/useProfileFormTemplate.ts';
import { useSaveToast } from '#modules/networking/shared/profile/useSaveToast.ts';

interface UserProfileModalProps extends DismissProps {
  formtemplate: ProfileFormTemplate;
}

/** Stays open with the user's input when saving fails. */
export function UserProfileModal({ formtemplate, onCompleted }: UserProfileModalProps) {
  const { isChanged, isValid, save, formProps } = useProfileDraft();
  const toast = useSaveToast();
  // Makes the form inert while a save is running, so the user cannot type input that the running
  // save would miss.
  const [isSaving, setSaving] = useState(false);

  async function saveAndClose() {
    setSaving(true);
    // The catch turns a rejection into a toast, so the next step runs either way and the form
    // becomes usable again. After a failure isSaved holds what toast.failed gives back, and the
    // modal stays open as long as that is falsy.
    const isSaved = await save().catch((error) => toast.failed(error, 'onlineform.savefailed'));
    setSaving(false);
    if (isSaved) onCompleted(true);
  }

  return (
    <ModalWithFooter>
      <ModalContent className="userprofileupdate" inert={isSaving}>
        <LoadedProfileForm {...formProps} formtemplate={formtemplate} showValidations />
      </ModalContent>
      <ModalFooter>
        <div className="middle" />
        <AsyncButton disabled={!isChanged || !isValid} onClick={saveAndClose}>
          <AppTextLabel i18n="actions.save" />
        </AsyncButton>
      </ModalFooter>
    </ModalWithFooter>
  );
}
