import { act, screen, waitFor, within } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { WithPopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { click } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import type { PopoverManagerHandle } from '#app/types/state.ts';
import './texts/register.ts';

/** For tests: an editor under a host that keeps each reported value, as the board does. */

type Editor<T> = (value: T, onChange: (value: T) => void, popovermgr: PopoverManagerHandle) => ReactNode;

interface Reports<T> {
  value: T;
  reports: number;
}

function Host<T>({ editor, host }: { editor: Editor<T>; host: Reports<T> }) {
  const [value, setValue] = useState(host.value);

  function keep(changed: T) {
    Object.assign(host, { value: changed, reports: host.reports + 1 });
    setValue(changed);
  }

  return (
    <div data-testid="host">
      <WithPopoverManager>{(popovermgr) => editor(value, keep, popovermgr)}</WithPopoverManager>
    </div>
  );
}

export async function renderEditor<T>(value: T, editor: Editor<T>): Promise<Reports<T>> {
  const host = { value, reports: 0 };
  await renderInApp(<Host editor={editor} host={host} />);
  return host;
}

/** The innermost open popover or modal; closed ones stay in the document during their transition. */
export const openPopover = () =>
  [...document.querySelectorAll<HTMLElement>('.popover-shell:not(.dismiss)')].at(-1);

/** Clicks buttons by name, each in the popover that is in front at that moment, or else in the host. */
export async function clickAll(...names: (string | RegExp)[]) {
  for (const name of names) {
    await act(async () => {});
    await click(
      await waitFor(() => within(openPopover() ?? screen.getByTestId('host')).getByRole('button', { name })),
    );
  }
  await act(async () => {});
}
