import '../shared/actionButtons.css';
import './SessionMessageItemAction.css';
import '../sessions/texts/register.ts';
import { type MouseEvent, useReducer } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { SessionMessage } from '#app/data/endpoints/sessionMessageApi.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import { claimClick } from '../shared/clicks.ts';
import { isLiked, sessionMessageActions } from './sessionMessageActions.ts';

interface SessionMessageItemActionProps extends ItemTemplateProps {
  hideLikes?: boolean;
  hideBtn?: boolean;
}

/** The like count and the heart button of a question. */
export function SessionMessageItemAction({ data, hideLikes, hideBtn }: SessionMessageItemActionProps) {
  const message = data as SessionMessage;
  const dispatch = useAppDispatch();
  const { translate } = useI18nResource();
  const liked = useAppSelector(({ user }) => isLiked(user.currentUser, message));
  // The count changes in place, and the store only announces the like once it is saved.
  const [, forceUpdate] = useReducer((count: number) => count + 1, 0);

  const toggle = (event: MouseEvent) => {
    const change = liked ? sessionMessageActions.unlike : sessionMessageActions.like;
    dispatch(change(claimClick(event), message)).catch((error) =>
      getLogger('UI').error(`the like of message ${message.id} was not saved`, error),
    );
    forceUpdate();
  };
  return (
    <div className="sessionmessageitemactions itemactions">
      {!hideLikes && <span className="likes">{message.likes ?? 0}</span>}
      {!hideBtn && !window.disableAuthenticatedFeatures && (
        <button
          type="button"
          className={classNames('action lightbtn favaction clickable', liked && 'checked', 'velmar-heart')}
          aria-label={translate('sessionmessage.like')}
          aria-pressed={liked}
          onClick={toggle}
        />
      )}
    </div>
  );
}
