/*
 * Lets a registered user cancel the registration, after a confirmation in a modal. The section's
 * button opens the modal, whose own button runs unregisterCurrentUser. On success the modal swaps
 * its question for a closing message; on a refusal or failure it shows a toast and keeps the
 * question, so the user can try again.
 */
import './Unregister.css';
import { useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { actions } from '#app/core/messages/userMessageService.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { DismissProps } from '#app/types/state.ts';
import type { MySpaceModuleProps } from '../mySpaceTypes.ts';
import { ProfileModule } from './ProfileModule.tsx';
import { unregisterCurrentUser } from './unregisterCurrentUser.ts';

function UnregisterConfirm({ onCompleted }: DismissProps) {
  const dispatch = useAppDispatch();
  const { translate } = useI18nResource();
  // Goes from false to true once and is not reset. It switches the text, the button's label and
  // the button's action together, so a finished cancellation cannot be sent again from this modal.
  const [isDone, setDone] = useState(false);

  async function unregister() {
    try {
      // A refusal can arrive in two ways: as a resolved false, handled here, or as an error that
      // isRefusal recognises below. Both show the same text.
      if (await dispatch(unregisterCurrentUser())) setDone(true);
      else renderToast(translate('networking.me.profile.unregister.refused'), 'error');
    } catch (error) {
      const textKey = isRefusal(error)
        ? 'networking.me.profile.unregister.refused'
        : 'networking.me.profile.unregister.failed';
      renderToast(translate(textKey), 'error');
      // The toast has informed the user, but AsyncButton holds the promise of this function.
      // Without the rethrow a failed attempt would look like a successful one to it.
      throw error;
    }
  }

  return (
    <ModalWithFooter>
      <ModalContent>
        <p aria-live="polite">
          {isDone ? (
            <AppLabel i18n="networking.me.profile.unregister.unregistered.message" />
          ) : (
            <AppLabel i18n="networking.me.profile.unregister.confirm.message" />
          )}
        </p>
      </ModalContent>
      <ModalFooter className="actions">
        <AsyncButton onClick={isDone ? () => onCompleted() : unregister}>
          <AppTextLabel i18n={isDone ? 'actions.close' : 'networking.me.profile.unregister.action'} />
        </AsyncButton>
      </ModalFooter>
    </ModalWithFooter>
  );
}

export function Unregister({ user, style }: MySpaceModuleProps) {
  const dispatch = useAppDispatch();
  const title = useI18nResource().translate('networking.me.profile.unregister.confirm.title');
  // Comes after the hooks because React needs them to run in the same order on every render, also
  // when isRegistered changes while the section is mounted.
  if (!user.currentUser?.detail.isRegistered) return null;
  const confirm = () => dispatch(actions.showModal(UnregisterConfirm, title, {}, 'unregistermodal'));
  return (
    <ProfileModule className="unregister" i18n="networking.me.profile.unregister" style={style}>
      <AppLabel component="p" i18n="networking.me.profile.unregister.desc" />
      <p className="actions">
        <button type="button" className="lightbtn" onClick={confirm}>
          <AppTextLabel i18n="networking.me.profile.unregister.action" />
        </button>
      </p>
    </ProfileModule>
  );
}
