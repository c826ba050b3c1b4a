import './EventMessageItemAction.css';
import '../texts/register.ts';
import { type MouseEvent, useReducer } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import type { EventMessage } from '#app/types/records.ts';
import { eventmessageActions } from '../eventmessageActions.ts';

interface EventMessageItemActionProps extends ItemTemplateProps {
  hideLikes?: boolean;
  hideBtn?: boolean;
}

/** The like count and the heart button of a message. */
export function EventMessageItemAction({ data, hideLikes, hideBtn }: EventMessageItemActionProps) {
  const message = data as EventMessage;
  const dispatch = useAppDispatch();
  const i18n = useI18nResource();
  const isFavorite = useAppSelector(({ user }) =>
    Boolean(user.currentUser?.data.favoriteEventMessages.findOne({ entityId: message.id })),
  );
  // The count changes in place, and the store only announces the like once it is saved.
  const [, forceUpdate] = useReducer((count: number) => count + 1, 0);
  const likes = message.likes ?? 0;
  const isLiked = isFavorite && likes > 0;

  const toggle = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    const change = isLiked ? eventmessageActions.unlike : eventmessageActions.like;
    dispatch(change(event.currentTarget, i18n, message)).catch((error) =>
      getLogger('UI').error(`the like of message ${message.id} was not saved`, error),
    );
    forceUpdate();
  };
  return (
    <div className="eventmessageitemactions itemactions">
      {!hideLikes && <span className="likes">{likes}</span>}
      {!hideBtn && !window.disableAuthenticatedFeatures && (
        <button
          type="button"
          className={classNames('action lightbtn favaction clickable', isLiked && 'checked', 'velmar-heart')}
          aria-label={i18n.translate('eventmessage.like')}
          aria-pressed={isLiked}
          onClick={toggle}
        />
      )}
    </div>
  );
}
