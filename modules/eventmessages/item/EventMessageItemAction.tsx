/*
 * Shows the like button of a message in an item template. `LikeBar` draws it and reports clicks,
 * and the matching like or unlike thunk is dispatched with the button as the place for a sign-in
 * prompt.
 */
import '../texts/register.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import type { EventMessage } from '#app/types/records.ts';
import { LikeBar, type LikeOptions } from '#modules/content/shared/LikeBar.tsx';
import { eventmessageActions } from '../eventmessageActions.ts';

/**
 * A message counts as liked only if it has likes and the user's favorites hold its id. With 0
 * likes, or without a user, it shows as not liked.
 */
export function EventMessageItemAction({ data, hideLikes, hideBtn }: ItemTemplateProps & LikeOptions) {
  const message = data as EventMessage;
  const dispatch = useAppDispatch();
  const i18n = useI18nResource();
  return (
    <LikeBar
      {...{ message, hideLikes, hideBtn }}
      className="eventmessageitemactions"
      label={i18n.translate('eventmessage.like')}
      isLiked={(user) =>
        Boolean(message.likes && user?.data.favoriteEventMessages.findOne({ entityId: message.id }))
      }
      onToggle={(button, wasLiked) =>
        dispatch(eventmessageActions[wasLiked ? 'unlike' : 'like'](button, i18n, message))
      }
    />
  );
}
