/*
 * Lets the user consent to networking and pick favourite themes, all as one draft that is sent on
 * saving. The switches and `BlocUserFavoriteTheme` only change the draft; the callback given to
 * `useSettingsDraft` compares it with the earlier values and passes the changes to the bound queue
 * actions. Consent goes first, and themes follow only if it is given.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { actions as actionQueueActions } from '#app/data/queue/actionQueueService.ts';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';
import { useSaveToast } from '../shared/profile/useSaveToast.ts';
import { BlocUserFavoriteTheme } from './BlocUserFavoriteTheme.tsx';
import { ProfilePanel, SwitchRow } from './ProfilePanel.tsx';
import type { ProfilePanelInputs } from './profileTypes.ts';
import { useSettingsDraft } from './useSettingsDraft.ts';

/** The consent to networking, and the themes that the user cares about. */
export function BlocUserFavoriteThemes({ detail, event }: ProfilePanelInputs) {
  const { translate, translateBag } = useI18nResource();
  const { allowNetworking, networkingPreferences } = useBoundActions(actionQueueActions);
  const toast = useSaveToast();
  const { draft, change, panelProps } = useSettingsDraft(
    { isAllowed: Boolean(detail.allowNetworking), themes: detail.preferences?.themes ?? [] },
    async ({ isAllowed, themes }, before) => {
      // An unchanged consent may have been withdrawn on another device.
      if (isAllowed !== before.isAllowed) await allowNetworking(isAllowed);
      // Without consent the save ends here, so theme changes still in the draft are not sent along
      // with the withdrawal.
      if (!isAllowed) return;
      // The previous themes go along with the new ones. Only `themes` is named, which leaves other
      // preferences, such as the domains, out of the change.
      await networkingPreferences({ themes }, { themes: before.themes });
      toast.saved();
    },
  );
  // `filter` returns a new array, so the in-place `sort` does not reorder the event's own data.
  // The order follows the translated titles and may differ between languages.
  const eventThemes = (event.data?.eventthemes.data ?? [])
    .filter(({ showInNetworking }) => showInNetworking)
    .sort((a, b) => translateBag(a.title).localeCompare(translateBag(b.title)));

  // The theme list follows the draft and not the saved consent, so it appears or disappears as
  // soon as the switch is flipped.
  return (
    <ProfilePanel className="userfavoritethemes" {...panelProps}>
      <div className="switchrows">
        <SwitchRow
          label={translate('userprofile.networking.allow')}
          checked={draft.isAllowed}
          onChange={(isAllowed) => change({ isAllowed })}
        />
      </div>
      {!draft.isAllowed && (
        <AppTextLabel component="p" className="bloc-lighttext" i18n="userprofile.networking.desc" />
      )}
      {draft.isAllowed && eventThemes.length > 0 && (
        <>
          <AppTextLabel component="p" className="bloc-lighttext" i18n="userprofile.networking.themes" />
          {eventThemes.map((theme) => (
            <BlocUserFavoriteTheme
              key={theme.id}
              eventTheme={theme}
              eventThemeTemplate={findFieldTemplate(event.data, 'EventTheme')?.template}
              preference={draft.themes.find(({ eventThemeId }) => sameId(eventThemeId, theme.id))}
              onChange={(preference) => {
                // Replaces the entry of this theme or drops it. With themes A and B, a change to A
                // gives B, A; null leaves just B. Ids are compared with `sameId` here and in the
                // lookup above, so both agree on which entry is meant.
                const others = draft.themes.filter(({ eventThemeId }) => !sameId(eventThemeId, theme.id));
                change({ themes: preference ? [...others, preference] : others });
              }}
            />
          ))}
        </>
      )}
    </ProfilePanel>
  );
}
