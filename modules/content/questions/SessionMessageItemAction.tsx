/*
 * Shows the like bar of a session's question inside an item template. `LikeBar` receives the
 * message, a check whether a given user likes it, and a toggle. The toggle goes by the state
 * before the click: a liked message dispatches `unlike`, another one `like`, with the button as
 * anchor for the sign-in prompt.
 */
import '../sessions/texts/register.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { SessionMessage } from '#app/data/endpoints/sessionMessageApi.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import { LikeBar, type LikeOptions } from '../shared/LikeBar.tsx';
import { isLiked, sessionMessageActions } from './sessionMessageActions.ts';

export function SessionMessageItemAction({ data, hideLikes, hideBtn }: ItemTemplateProps & LikeOptions) {
  const message = data as SessionMessage;
  const dispatch = useAppDispatch();
  const { translate } = useI18nResource();
  return (
    <LikeBar
      {...{ message, hideLikes, hideBtn }}
      className="sessionmessageitemactions"
      label={translate('sessionmessage.like')}
      isLiked={(user) => isLiked(user, message)}
      onToggle={(button, wasLiked) =>
        dispatch(sessionMessageActions[wasLiked ? 'unlike' : 'like'](button, message))
      }
    />
  );
}
