import { useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { saveFailureTextKey } from '#app/components/overlays/failures.ts';
import { guardUnload } from '#app/components/overlays/navigationGuards.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { syncCurrentUser } from '#app/core/user/currentUserSync.ts';
import { fetchOwnRecord, notificationPreferencesOf } from '#app/data/endpoints/ownRecord.ts';
import { runExclusive } from '#app/helpers/async/runExclusive.ts';
import { saveOver } from '#app/helpers/async/saveOver.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppSelector, useAppStore } from '#app/helpers/storeHooks.ts';
import type { BlocAction } from '#app/types/templates.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { type MailSettings, partnerInvitationApi } from './partnerInvitationApi.ts';

/** `offeredBy` is the switch of the event's `exhibitors` configuration. */
const checkboxes = [
  {
    id: 'emailwhenisregistered',
    setting: 'allowMailWhenInvitedIsRegistered',
    offeredBy: 'notifyOnInvitedRegistration',
    label: {
      fr: "Recevoir un email lorsqu'un invité s'inscrit",
      en: 'Receive an email when a guest is registered',
    },
  },
  {
    id: 'emailwhenarrived',
    setting: 'allowMailWhenInvitedHasAttended',
    offeredBy: 'notifyOnInvitedComing',
    label: { fr: "Recevoir un email lorsqu'un invité arrive", en: 'Receive an email when a guest arrived' },
  },
] as const;

/** The user's choice of mails about guests, as checkboxes among a bloc's actions. */
export function useMailSettings() {
  const { rm, exhibitorId, settings: configuration } = useWorkspace();
  const { dispatch, getState } = useAppStore();
  const { translate } = useI18nResource();
  const stored = useAppSelector(({ user }) => user.currentUser?.detail);
  const [changes, setChanges] = useState<Partial<MailSettings>>({});
  const settings: MailSettings = { ...notificationPreferencesOf(stored), ...changes };

  async function save(setting: keyof MailSettings, isOn: boolean, onSettled: () => void) {
    try {
      // The server takes both settings, and the other one may have changed on another device.
      await saveOver(
        async () => notificationPreferencesOf(await fetchOwnRecord(rm, getState().i18n)),
        (latest) => ({ ...latest, [setting]: isOn }),
        (changed) => partnerInvitationApi.updateNotificationConfiguration(rm, exhibitorId, changed),
      );
    } catch (error) {
      getLogger('Data').error('cannot save the mail settings', error);
      // Unless the user has changed it again meanwhile.
      setChanges((current) => (current[setting] === isOn ? { ...current, [setting]: !isOn } : current));
      return renderToast(translate(saveFailureTextKey(error)), 'error');
    } finally {
      onSettled();
    }
    // The next visit starts from the user's local record.
    await dispatch(syncCurrentUser(true));
  }

  function change(checkboxId: string | undefined, isOn: boolean) {
    const checkbox = checkboxes.find(({ id }) => id === checkboxId);
    if (!checkbox) return;
    const { setting } = checkbox;
    setChanges({ ...changes, [setting]: isOn });
    // A reload would end the request before its change is sent.
    const release = guardUnload(() => true);
    // One at a time: an earlier request must not arrive last, and a sync is skipped while another one runs.
    runExclusive('guest mail settings', () => save(setting, isOn, release));
  }

  const actions: BlocAction[] = checkboxes
    .filter(({ offeredBy }) => configuration?.exhibitors?.[offeredBy])
    .map(({ id, label, setting }) => ({ type: 'checkbox', id, label, value: settings[setting] }));
  return { actions, change };
}
