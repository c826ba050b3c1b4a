import { type ComponentProps, type MouseEvent, useRef, useState } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import './AsyncButton.css';
import { classNames } from '#app/helpers/classNames.ts';

export interface AsyncButtonProps extends Omit<ComponentProps<'button'>, 'onClick'> {
  /** While the returned promise is pending, the button is busy and ignores clicks. */
  onClick?: ((event: MouseEvent<HTMLButtonElement>) => unknown) | undefined;
  [attribute: `data-${string}`]: string | undefined;
}

export function AsyncButton({ onClick, className, disabled, children, ...attributes }: AsyncButtonProps) {
  const [isBusy, setBusy] = useState(false);
  // A ref, because a second tap can arrive before the busy state has rendered.
  const running = useRef(false);
  if (!onClick) return <span className={className}>{children}</span>;

  async function run(event: MouseEvent<HTMLButtonElement>) {
    if (running.current) {
      // An ignored click must not open the link or the row around the button either.
      event.preventDefault();
      event.stopPropagation();
      return;
    }
    const result = onClick?.(event);
    if (!(result instanceof Promise)) return;
    running.current = true;
    setBusy(true);
    try {
      await result;
    } catch (error) {
      getLogger('UI').error('the action of a button failed', error);
    }
    running.current = false;
    setBusy(false);
  }

  return (
    <button
      type="button"
      {...attributes}
      className={classNames(className, 'asyncbutton', isBusy && 'busy')}
      disabled={disabled}
      // aria-disabled instead of disabled, so that the button keeps the keyboard focus while busy.
      aria-disabled={isBusy || undefined}
      aria-busy={isBusy || undefined}
      onClick={run}
    >
      {children}
    </button>
  );
}
