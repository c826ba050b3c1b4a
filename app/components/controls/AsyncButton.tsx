import './AsyncButton.css';
import type { ComponentProps, MouseEvent } from 'react';
import { useOneAtATime } from '#app/helpers/async/useOneAtATime.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { claimClick } from './claimClick.ts';

export interface AsyncButtonProps extends Omit<ComponentProps<'button'>, 'onClick'> {
  /** While the returned promise is pending, the button is busy and ignores clicks. */
  onClick?: ((event: MouseEvent<HTMLButtonElement>) => unknown) | undefined;
  [attribute: `data-${string}`]: string | undefined;
}

export function AsyncButton({ onClick, className, disabled, children, ...attributes }: AsyncButtonProps) {
  const { isBusy, run } = useOneAtATime();
  if (!onClick) return <span className={className}>{children}</span>;

  function act(event: MouseEvent<HTMLButtonElement>) {
    const result = onClick?.(event);
    if (!(result instanceof Promise)) return undefined;
    return result.catch((error) => getLogger('UI').error('the action of a button failed', error));
  }

  function press(event: MouseEvent<HTMLButtonElement>) {
    if (run(() => act(event))) return;
    // An ignored click must not open the link or the row around the button either.
    claimClick(event);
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
      onClick={press}
    >
      {children}
    </button>
  );
}
