// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import type { PopoverManagerHandle } from '#app/types/state.ts';
import { clickAll, renderEditor } from '../fakeHost.tsx';
import { useFollowingModal } from './useFollowingModal.ts';

/**
 * The same three props serve the host's counter and each modal copy of it.
 */
interface CounterProps {
  popovermgr: PopoverManagerHandle;
  count: number;
  onChange(count: number): void;
}

/**
 * Opens itself as a modal with its own props, so an opened copy can open a further copy.
 */
function Counter(props: CounterProps) {
  const open = useFollowingModal(props.popovermgr, Counter, { ...props }, 'counter');
  return (
    <>
      <button type="button" onClick={open}>
        Open
      </button>
      <button type="button" onClick={() => props.onChange(props.count + 1)}>
        Count {props.count}
      </button>
    </>
  );
}

// The expected length of 3 is the host's counter plus two nested modals. A new count must travel
// from the host through the first modal into the second.
it('passes new props down through a modal that was opened from a modal', async () => {
  await renderEditor(0, (count, onChange, popovermgr) => <Counter {...{ count, onChange, popovermgr }} />);
  await clickAll('Open', 'Open', 'Count 0', 'Count 1');
  expect(screen.getAllByText('Count 2')).toHaveLength(3);
});
