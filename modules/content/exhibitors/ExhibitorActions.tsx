/*
 * Provides the buttons with which a user marks an exhibitor as a favourite or asks it for a
 * meeting. Two sections share them: the detail page shows both buttons, while a list item has just
 * the favourite button, with a configurable class and label. Each button reads the event's
 * configuration and hides itself when its feature is off; a press dispatches the matching
 * exhibitor action.
 */
import '../shared/actionButtons.css';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { ignoreSecondClick } from '#app/components/controls/ignoreSecondClick.ts';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import type { Exhibitor } from '#app/types/records.ts';
import { exhibitorActions, isFavoriteExhibitor } from '../shared/exhibitorActions.ts';

interface FavoriteButtonProps {
  exhibitorId: string;
  className: string;
  /**
   * Without a visible label the text moves to aria-label, so that the icon button keeps an
   * accessible name.
   */
  showLabel: boolean | undefined;
}

function FavoriteButton({ exhibitorId, className, showLabel }: FavoriteButtonProps) {
  const dispatch = useAppDispatch();
  const { translate } = useI18nResource();
  const isEnabled = useAppSelector(
    ({ event }) => event.detail?.configuration?.companion?.useExhibitorFavorites,
  );
  const isFavorite = useAppSelector(({ user }) => isFavoriteExhibitor(user.currentUser, exhibitorId));
  // The global flag hides the button even where the event enables favourites. The hooks above have
  // to run before this exit.
  if (!isEnabled || window.disableAuthenticatedFeatures) return null;
  // The text names what a press will do, not the present state: a favourite shows the full star
  // and offers removal.
  const text = isFavorite ? translate('exhibitorfavorite.remove') : translate('exhibitorfavorite.add');
  return (
    <AsyncButton
      className={classNames(className, isFavorite && 'checked')}
      aria-label={showLabel ? undefined : text}
      onClick={(event) => {
        ignoreSecondClick();
        // claimClick is an argument, so it handles the event before the action is dispatched. The
        // result is returned to AsyncButton.
        return dispatch(exhibitorActions.toggleFavorite(exhibitorId, claimClick(event)));
      }}
    >
      <i className={isFavorite ? 'velmar-star' : 'velmar-star-outline'} aria-hidden />{' '}
      {showLabel && <span>{text}</span>}
    </AsyncButton>
  );
}

function MeetingButton({ exhibitorId }: { exhibitorId: string }) {
  const dispatch = useAppDispatch();
  // Handed to the action, which is no component and so cannot call the hook itself.
  const i18nresource = useI18nResource();
  const isEnabled = useAppSelector(
    ({ event }) => event.detail?.configuration?.exhibitors?.attendeeToPartnerNetworking?.enabled,
  );
  if (!isEnabled) return null;
  return (
    <AsyncButton
      onClick={(event) =>
        dispatch(exhibitorActions.requestMeeting(exhibitorId, i18nresource, claimClick(event)))
      }
    >
      <i className="velmar-calendar" aria-hidden /> <AppTextLabel i18n="exhibitor.askmeeting" />
    </AsyncButton>
  );
}

/**
 * Item data may be absent. The id is then undefined, and both sections render without buttons.
 */
const idOf = ({ data }: ItemTemplateProps) => (data as Exhibitor | null | undefined)?.id;

/** The buttons of an exhibitor's detail page. */
export function ExhibitorActions(props: ItemTemplateProps) {
  const exhibitorId = idOf(props);
  return (
    <section className={classNames('entity-actions', props.className)}>
      {exhibitorId && <FavoriteButton exhibitorId={exhibitorId} className="lightbtn" showLabel />}
      {exhibitorId && <MeetingButton exhibitorId={exhibitorId} />}
    </section>
  );
}

interface ExhibitorItemActionsProps extends ItemTemplateProps {
  /**
   * An empty string counts as missing and falls back to "lightbtn".
   */
  buttonClassName?: string;
  showLabels?: boolean;
}

/**
 * Its two own props are taken out first; the rest are the plain item props that idOf reads.
 */
export function ExhibitorItemActions({ buttonClassName, showLabels, ...props }: ExhibitorItemActionsProps) {
  const exhibitorId = idOf(props);
  return (
    <section className={classNames('entity-actions exhibitoritemactions', props.className)}>
      {exhibitorId && (
        <FavoriteButton
          exhibitorId={exhibitorId}
          className={buttonClassName || 'lightbtn'}
          showLabel={showLabels}
        />
      )}
    </section>
  );
}
