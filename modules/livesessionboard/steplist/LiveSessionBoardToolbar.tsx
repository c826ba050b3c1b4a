/*
 * Starts and stops the live, shows the number of clients while it runs, and opens the menu of
 * further actions. One button serves both directions: its icon, label, request and completion test
 * all follow from the live's isActive flag. After the request, the callback given to attempt flips
 * that flag in the live shown on the board.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { LiveSession } from '#modules/livesession/shared/liveRecords.ts';
import { LiveSessionBoardMoreActions, type MoreActionsProps } from './LiveSessionBoardMoreActions.tsx';

export interface ToolbarProps extends MoreActionsProps {
  /**
   * An undefined count is shown as 0.
   */
  nbClients: number | undefined;
  /** Starting closes the open editor, which may have unsaved changes. */
  canStart(): Promise<boolean>;
}

/**
 * nbClients and canStart are taken out here, so the menu's popover receives just the remaining
 * props, as they are at the moment of the click.
 */
export function LiveSessionBoardToolbar({ nbClients, canStart, ...props }: ToolbarProps) {
  const { popovermgr, datasource, livesession, attempt, settle, onUpdateLiveSession } = props;
  const { isActive } = livesession;
  const { translate } = useI18nResource();
  const showToggled = () => onUpdateLiveSession({ ...livesession, isActive: !isActive });

  async function toggle() {
    // Only starting asks for permission. A refusal returns before any request is made, so the live
    // stays stopped.
    if (!isActive && !(await canStart())) return;
    const request = isActive ? datasource.stopSession() : datasource.startSession();
    // isActive is the state before the click. When stopping, it is true, and a live whose flag is
    // false or missing gives false !== true, which counts as done.
    const isDone = (live: LiveSession) => Boolean(live.isActive) !== isActive;
    await attempt(settle(request, isDone), isActive ? 'cannot stop step' : 'cannot start step', showToggled);
  }

  return (
    <div className="livesessionboard-toolbar">
      <AsyncButton className={isActive ? 'lightbtn' : undefined} onClick={toggle}>
        <i className={isActive ? 'velmar-player-stop' : 'velmar-player-play'} aria-hidden="true" />
        <AppTextLabel
          i18n={isActive ? 'livesessionboard.actions.endlive' : 'livesessionboard.actions.startlive'}
        />
      </AsyncButton>
      {isActive && (
        <span className="nbclients" title={translate('livesessionboard.clients')}>
          <i className="velmar-group" role="img" aria-label={translate('livesessionboard.clients')} />
          {nbClients ?? 0}
        </span>
      )}
      <button
        type="button"
        className="moreactions iconbtn velmar-ellipsis-vertical"
        aria-label={translate('livesessionboard.actions.more')}
        aria-haspopup="dialog"
        onClick={({ currentTarget }) =>
          popovermgr.popoverPortal(
            currentTarget,
            LiveSessionBoardMoreActions,
            props,
            'livesessionboard-itemsmoreactions',
          )
        }
      />
    </div>
  );
}
