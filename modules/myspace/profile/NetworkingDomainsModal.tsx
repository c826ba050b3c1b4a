/*
 * Edits the user's networking preferences in a modal and saves them through the action queue. The
 * edits stay in local state, apart from the stored preferences, until the user saves. The same
 * state decides whether saving is possible and whether leaving is guarded.
 */
import { useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { actions as actionQueueActions } from '#app/data/queue/actionQueueService.ts';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { LeaveGuard } from '#app/forms/leaving/LeaveGuard.tsx';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { useSlices } from '#app/pages/useSlices.ts';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { NetworkingPreferences } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { NetworkingPreferencesEditor } from '#modules/networking/shared/preferences/NetworkingPreferencesEditor.tsx';
import { useSaveToast } from '#modules/networking/shared/profile/useSaveToast.ts';

export function NetworkingDomainsModal({ onCompleted }: DismissProps) {
  const dispatch = useAppDispatch();
  const toast = useSaveToast();
  const { event, user, i18n } = useSlices();
  // Held from the first render, so a change to the store while the modal is open does not replace
  // the preferences that the edits are saved against. A user without any starts from an empty
  // object.
  const [stored] = useState(user.currentUser?.detail.preferences ?? {});
  // Undefined until the first change, which keeps the button disabled and the guard off. Changing
  // a value back still counts as an edit.
  const [edited, setEdited] = useState<NetworkingPreferences>();
  // Only a successful save completes the modal. After a failure the toast appears and the edits
  // remain, ready for another attempt. The promise is returned to the button, which can thus
  // follow the save.
  const save = () =>
    edited &&
    dispatch(actionQueueActions.networkingPreferences(edited, stored)).then(
      () => onCompleted(true),
      toast.failed,
    );
  return (
    <ModalWithFooter className="usernetworkingdomains-modalcontent">
      <LeaveGuard when={edited !== undefined} />
      <ModalContent>
        <AppTextLabel component="p" className="description" i18n="userprofile.networking.themes" />
        <NetworkingPreferencesEditor
          event={event}
          i18n={i18n}
          preferences={edited ?? stored}
          eventThemeTemplate={findFieldTemplate(event.data, 'EventTheme')?.template}
          onChange={setEdited}
        />
      </ModalContent>
      <ModalFooter>
        <AsyncButton disabled={!edited} onClick={save}>
          <AppTextLabel i18n="actions.save" />
        </AsyncButton>
      </ModalFooter>
    </ModalWithFooter>
  );
}
