/*
 * Renders the column that holds the toolbar, the button for the live's own settings, the ordered
 * steps and the button that adds one. It keeps no state: the live, the selection and the callbacks
 * arrive as props, and everything but showItems is passed on whole to the toolbar, the steps and
 * the add button. While the live is active, the settings and add buttons are left out, so only
 * steps can be selected here.
 */
import './LiveSessionBoardItems.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { stepsOf } from '../liveChanges.ts';
import { AddStepButton } from './AddStepButton.tsx';
import {
  LiveSessionBoardStepItem,
  type RemovalProps,
  type SelectionProps,
} from './LiveSessionBoardStepItem.tsx';
import { LiveSessionBoardToolbar, type ToolbarProps } from './LiveSessionBoardToolbar.tsx';

interface ItemsProps extends ToolbarProps, SelectionProps, RemovalProps {
  /** Slides the list in on narrow screens. */
  showItems: boolean;
}

/** The board's left panel: editing while the live is stopped, driving while it runs. */
export function LiveSessionBoardItems({ showItems, ...props }: ItemsProps) {
  const { livesession, selectedstep, onSelectStep } = props;
  // A missing isActive counts as stopped, like false. Each step card makes the same test on the
  // live, so the buttons here and the controls on the cards switch together.
  const isEditable = !livesession.isActive;
  return (
    <div className={classNames('livesessionboard-items', showItems && 'visible')}>
      <LiveSessionBoardToolbar {...props} />
      <div className="boardcards">
        {isEditable && (
          <button
            type="button"
            className={classNames('boardcard liveconfig card plainbtn', !selectedstep && 'selected')}
            aria-current={!selectedstep}
            onClick={() => onSelectStep(undefined)}
          >
            <i className="velmar-settings" aria-hidden="true" />
            <AppTextLabel i18n="livesessionboard.liveconfig" />
          </button>
        )}
        <ol className="stepitems" tabIndex={-1}>
          {stepsOf(livesession).map((step, index) => (
            <LiveSessionBoardStepItem key={step.id} {...props} step={step} index={index} />
          ))}
        </ol>
        {isEditable && (
          <AddStepButton {...props} className="boardcard addstep plainbtn">
            <i className="velmar-add" aria-hidden="true" />
            <AppTextLabel i18n="livesessionboard.addstep" />
          </AddStepButton>
        )}
      </div>
    </div>
  );
}
