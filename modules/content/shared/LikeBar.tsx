import './actionButtons.css';
import './LikeBar.css';
import { type MouseEvent, useReducer } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { ignoreSecondClick } from '#app/components/controls/ignoreSecondClick.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { CurrentUser } from '#app/types/state.ts';

/** What organisers set on the item-template node. */
export interface LikeOptions {
  hideLikes?: boolean | undefined;
  hideBtn?: boolean | undefined;
}

interface LikeBarProps extends LikeOptions {
  message: { id: string; likes?: number | null };
  className: string;
  /** The button's accessible name. */
  label: string;
  /** Asked at each render, because the count and the user's likes change in place. */
  isLiked(user: CurrentUser | null): boolean;
  onToggle(button: Element, wasLiked: boolean): Promise<unknown>;
}

/** The like count and the heart button of a message. */
export function LikeBar({ message, className, label, isLiked, onToggle, hideLikes, hideBtn }: LikeBarProps) {
  const liked = useAppSelector(({ user }) => isLiked(user.currentUser));
  // The store only announces a like once it is saved.
  const [, forceUpdate] = useReducer((count: number) => count + 1, 0);

  const toggle = (event: MouseEvent) => {
    ignoreSecondClick();
    onToggle(claimClick(event), liked).catch((error) =>
      getLogger('UI').error(`the like of message ${message.id} was not saved`, error),
    );
    forceUpdate();
  };
  return (
    <div className={`${className} itemactions`}>
      {!hideLikes && <span className="likes">{message.likes ?? 0}</span>}
      {!hideBtn && !window.disableAuthenticatedFeatures && (
        <button
          type="button"
          className={classNames('action lightbtn favaction clickable', liked && 'checked', 'velmar-heart')}
          aria-label={label}
          aria-pressed={liked}
          onClick={toggle}
        />
      )}
    </div>
  );
}
