/*
 * Draws the edit buttons that lie over a step's items and areas in the editors. Both exported
 * components only choose a list of actions; `Controls` renders one button per action and hands
 * each click to `onEditContent`, together with the place that it concerns.
 */
import './EditControls.css';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { AreaName, StepContentItem } from '../stepDocuments.ts';
import type { ContentProps, DisplayProps, EditAction } from './displayTypes.ts';

/**
 * Typed as a full record, so a new `EditAction` doesn't compile until it has an icon and a text
 * here.
 */
const buttons: Record<EditAction, { icon: string; textKey: string }> = {
  edit: { icon: 'velmar-pencil', textKey: 'livesession.edit.edit' },
  editstyle: { icon: 'velmar-paintbrush', textKey: 'livesession.edit.editstyle' },
  moveup: { icon: 'velmar-arrow-up', textKey: 'livesession.edit.moveup' },
  movedown: { icon: 'velmar-arrow-down', textKey: 'livesession.edit.movedown' },
  delete: { icon: 'velmar-trash', textKey: 'livesession.edit.delete' },
  add: { icon: 'velmar-plus', textKey: 'livesession.edit.add' },
  editsection: { icon: 'velmar-paint-bucket', textKey: 'livesession.edit.editsection' },
};

interface ControlsProps extends DisplayProps {
  sectionname: AreaName;
  /**
   * Set for an item's buttons only. For an area's buttons it stays undefined, and the handler gets
   * no item.
   */
  displayBloc?: StepContentItem;
}

/**
 * The action serves as the React key, so a list must not name one twice. Without `onEditContent`
 * the buttons still show, but a click does nothing.
 */
function Controls({ actions, ...props }: ControlsProps & { actions: EditAction[] }) {
  const { onEditContent, behavior, display, displayname, sectionname, displayBloc } = props;
  const { translate } = useI18nResource();
  return (
    <div className="step-editcontrols">
      {actions.map((action) => (
        <button
          key={action}
          type="button"
          className={`iconbtn action-${action} ${buttons[action].icon}`}
          title={translate(buttons[action].textKey)}
          aria-label={translate(buttons[action].textKey)}
          onClick={(event) =>
            onEditContent?.(
              event,
              event.currentTarget,
              action,
              behavior,
              display,
              displayname,
              sectionname,
              displayBloc,
            )
          }
        />
      ))}
    </div>
  );
}

export const ItemControls = (props: ContentProps) => (
  <Controls {...props} actions={['edit', 'editstyle', 'moveup', 'movedown', 'delete']} />
);

export const AreaControls = (props: ControlsProps) => (
  <Controls {...props} actions={['add', 'editsection']} />
);
