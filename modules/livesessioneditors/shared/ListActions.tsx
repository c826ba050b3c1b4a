import '../texts/register.ts';
import './ListActions.css';
import { type MouseEvent, type ReactNode, useLayoutEffect } from 'react';
import { ignoreSecondClick } from '#app/components/controls/ignoreSecondClick.ts';
import { IconButton } from '../controls/IconButton.tsx';

export interface ListActionsProps {
  index: number;
  count: number;
  /** A button is busy while the promise that its handler returns is pending. */
  onMove(position: number): unknown;
  onRemove(): unknown;
  /** More buttons, before the delete button. */
  children?: ReactNode;
}

/**
 * The up, down and delete buttons of a row. In an `ol` with `tabIndex={-1}`, the focus follows a moved row, and goes
 * to the list when a row is removed.
 */
export function ListActions({ index, count, onMove, onRemove, children }: ListActionsProps) {
  // Another row has come under the thumb, whose second tap would remove it too.
  // biome-ignore lint/correctness/useExhaustiveDependencies: they tell that the rows have moved
  useLayoutEffect(ignoreSecondClick, [index, count]);

  const move = (direction: 'moveup' | 'movedown', position: number) => (event: MouseEvent) =>
    thenFocus(event, onMove(position), (list) => {
      const actions = list.children[position]?.querySelector('.listactions');
      return actions?.querySelector(`.${direction}`) ?? actions?.querySelector('button');
    });

  return (
    <div className="listactions">
      {index > 0 && (
        <IconButton
          className="moveup"
          icon="velmar-arrow-up"
          i18n="livesessioneditors.moveup"
          onClick={move('moveup', index - 1)}
        />
      )}
      {index < count - 1 && (
        <IconButton
          className="movedown"
          icon="velmar-arrow-down"
          i18n="livesessioneditors.movedown"
          onClick={move('movedown', index + 1)}
        />
      )}
      {children}
      <IconButton
        className="remove"
        icon="velmar-trash"
        i18n="livesessioneditors.remove"
        onClick={(event) => thenFocus(event, onRemove(), (list) => list)}
      />
    </div>
  );
}

/** Moves the focus once the outcome of an action has rendered. */
function thenFocus(
  event: MouseEvent,
  outcome: unknown,
  findTarget: (list: HTMLElement) => HTMLElement | null | undefined,
) {
  const list = event.currentTarget.closest('ol');
  const focus = () =>
    requestAnimationFrame(() => {
      const target = list && findTarget(list);
      target?.focus({ preventScroll: target === list });
    });
  return outcome instanceof Promise ? outcome.then(focus) : focus();
}
