// @vitest-environment jsdom
import { fireEvent } from '@testing-library/react';
import { createMemoryHistory } from 'history';
import { act, type ReactNode } from 'react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { advanceTimers, click, press } from '#app/testing/interactions.ts';
import { createTestRoot, type TestRoot } from '#app/testing/testRoot.ts';
import type { DismissProps, PopoverManagerHandle } from '#app/types/state.ts';
import { Router } from '../router.tsx';
import { confirmModal } from './confirmModal.tsx';
import { NavBlocker } from './NavBlocker.tsx';
import { Popover } from './Popover.tsx';
import type { PopoverDismissManager } from './PopoverContext.ts';
import { PopoverManager } from './PopoverManager.tsx';
import { setPopoverGlobalErrorHandler } from './popoverErrors.ts';

let root: TestRoot;

beforeEach(() => {
  // Set before anything renders, so that the exit transitions run on the fake clock and a test
  // decides when they end.
  vi.useFakeTimers();
  root = createTestRoot();
});

afterEach(() => {
  vi.useRealTimers();
});

const render = (element: ReactNode) => root.render(element);
/**
 * Also counts popovers that are still in their exit transition.
 */
const shells = () => document.querySelectorAll('.popover-shell').length;

interface ContentProps {
  popover?: PopoverDismissManager;
  onCompleted?(value?: unknown): void;
  canClose?(): boolean;
}

/**
 * The tests pass at most `canClose`; the popover supplies the other props to its child.
 */
function Question({ popover, onCompleted, canClose }: ContentProps) {
  if (canClose) popover?.addCanCloseHandler(canClose);
  return (
    <button type="button" id="answer" onClick={() => onCompleted?.('yes')}>
      Answer
    </button>
  );
}

const Note = ({ text, onCompleted }: DismissProps & { text?: string }) => (
  <button type="button" id="done" onClick={() => onCompleted(text)}>
    {text}
  </button>
);

const Vote = ({ onCompleted }: DismissProps) => (
  <button type="button" id="against" onClick={() => onCompleted(false)}>
    Against
  </button>
);

const Broken = () => {
  throw new Error('broken');
};

/** Closes at a navigation, as the app's messages do. */
const Leaving = ({ onLeave }: { onLeave(): void }) => (
  <NavBlocker
    onBlocked={(_location, action) => {
      // Recorded whether or not the navigation goes on, so the tests can see which guards were
      // asked and in which order. Only going back is refused.
      onLeave();
      return action !== 'POP';
    }}
  />
);

describe('a popover', () => {
  it('keeps its last content during the exit transition, and is reused when reopened in time', async () => {
    const show = (shown: boolean, text: string) => render(<Popover show={shown}>{text}</Popover>);
    await show(true, 'first');
    const host = document.querySelector('.popover-wrapper');
    await show(false, 'second');
    // The closing render already passed "second", but the box that is fading out must not change
    // its text.
    expect(document.querySelector('.popover-shell.dismiss')?.textContent).toBe('first');
    await advanceTimers(900);
    await show(true, 'third');
    // Long enough for the first closing to have finished, had reopening at 900 ms not cancelled
    // it. The wrapper must still be the same element, not a new one.
    await advanceTimers(2000);
    expect(document.querySelector('.popover-wrapper')).toBe(host);
    expect(host?.textContent).toBe('third');
    await show(false, '');
    await advanceTimers(1000);
    expect(shells()).toBe(0);
  });

  // Each way of leaving goes through the same steps: refused at first, then allowed.
  it.each([
    ['the overlay', () => click('.popover-overlay')],
    ['beside the box', () => click('.popover-container')],
    ['Esc', () => press('Escape')],
    ['the back button', () => act(async () => document.dispatchEvent(new Event('backbutton')))],
  ])('runs the can-close handlers when closed by %s, but not for a result', async (_way, leave) => {
    const onhide = vi.fn();
    const canClose = vi.fn(() => false);
    await render(
      <Popover show onhide={onhide}>
        <Question canClose={canClose} />
      </Popover>,
    );
    await leave();
    expect(onhide).not.toHaveBeenCalled();
    canClose.mockReturnValue(true);
    await leave();
    // One call in all: the refused attempt added none, and a dismissal carries no result.
    expect(onhide.mock.calls).toEqual([[undefined]]);
    // The handler refuses again, yet the answer gets through, because completing with a result
    // does not ask it.
    canClose.mockReturnValue(false);
    await click('#answer');
    expect(onhide).toHaveBeenLastCalledWith('yes');
  });

  // The click inside is at height 80. One beside the box at 80 is ignored, as the content may have
  // shrunk away under a double click; one at 10 is deliberate and closes.
  it.each([
    ['the same spot, because its content shrank from under the pointer', 80, 0],
    ['another spot', 10, 1],
  ])('closes by a click beside it right after one inside, unless on %s', async (_spot, clientY, closings) => {
    const onhide = vi.fn();
    await render(
      <Popover show onhide={onhide}>
        <p id="inside">Page 1</p>
      </Popover>,
    );
    // `detail: 1` makes it look like a single pointer click, since a click made by keyboard or
    // script has 0. The coordinates are what the two cases differ in.
    const clickAt = (selector: string, clientY: number) =>
      act(async () =>
        document
          .querySelector(selector)
          ?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX: 50, clientY })),
      );
    await clickAt('#inside', 80);
    await clickAt('.popover-container', clientY);
    expect(onhide).toHaveBeenCalledTimes(closings);
  });

  it('stays open when a press that began in its box ends beside it, and closes by the next click', async () => {
    const onhide = vi.fn();
    await render(
      <Popover show onhide={onhide}>
        <p id="inside">A text to select</p>
      </Popover>,
    );
    // When press and release hit different elements, browsers send the click to their common
    // ancestor. Hence the container gets it, though the press began on the text.
    const clickBeside = () => act(async () => fireEvent.click(document.querySelector('.popover-container')!));
    fireEvent.mouseDown(document.querySelector('#inside')!);
    await clickBeside();
    expect(onhide).not.toHaveBeenCalled();
    // No new press precedes this click, so the earlier press must have been forgotten after
    // excusing one click.
    await clickBeside();
    expect(onhide).toHaveBeenCalledOnce();
  });

  it('handles Esc only while it is the topmost open popover', async () => {
    const [below, above] = [vi.fn(), vi.fn()];
    const show = (shown: boolean) =>
      render(
        <>
          <Popover show onhide={below}>
            below
          </Popover>
          <Popover show={shown} onhide={above}>
            above
          </Popover>
        </>,
      );
    await show(true);
    await press('Escape');
    // The mock does not hide anything, so the upper popover stays open until the next render.
    expect([below.mock.calls.length, above.mock.calls.length]).toEqual([0, 1]);
    await show(false);
    await press('Escape');
    // The upper one is still in its exit transition here, as no time has passed, but Esc already
    // goes to the one below.
    expect([below.mock.calls.length, above.mock.calls.length]).toEqual([1, 1]);
  });

  it('takes the focus and restores it on close', async () => {
    const show = (shown: boolean) =>
      render(
        <>
          <button type="button" id="opener">
            Open
          </button>
          <Popover show={shown} parent="#opener">
            <Question />
          </Popover>
        </>,
      );
    // Rendered closed first, so that the opener exists and has the focus when the popover opens.
    await show(false);
    document.getElementById('opener')?.focus();
    await show(true);
    const box = document.querySelector('.popover-modal');
    expect(document.activeElement).toBe(box);
    // The content has no heading, so the name comes from the text of the anchor, here the opener.
    expect(box?.getAttribute('aria-label')).toBe('Open');
    await show(false);
    // The focus returns at once, without waiting for the exit transition.
    expect(document.activeElement?.id).toBe('opener');
  });

  it('shows and reports content that fails to render', async () => {
    // React logs errors thrown while rendering; this keeps the expected one out of the test
    // output.
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const handler = vi.fn();
    setPopoverGlobalErrorHandler(handler);
    await render(
      <Popover show>
        <Broken />
      </Popover>,
    );
    expect(document.querySelector('.popover-modal')?.textContent).toBe('An error has occured...');
    expect(handler).toHaveBeenCalledWith(new Error('broken'), expect.anything());
  });
});

describe('a popover manager', () => {
  let manager: PopoverManagerHandle;
  const renderManager = (children?: ReactNode) =>
    render(
      <PopoverManager
        ref={(handle) => {
          // React passes null at unmount. Keeping the last handle leaves `manager` usable without
          // a null check.
          if (handle) manager = handle;
        }}
      >
        {children}
      </PopoverManager>,
    );

  it('resolves with the result of the content, and accepts new props meanwhile', async () => {
    await renderManager();
    // The promise is wrapped in an object because an async function that returned it bare would
    // wait for it. `act` would then never finish, since the answer comes only with the later
    // click.
    const handle = await act(async () => ({
      promise: manager.modalPortal(Note, { text: 'one' }, 'small'),
    }));
    expect(document.querySelector('.popover-as-modal.small')?.textContent).toBe('one');
    // The open content renders again with the new text, so the click below completes with "two"
    // and not "one".
    await act(async () => handle.promise.setProps({ text: 'two' }));
    await click('#done');
    expect(await handle.promise).toBe('two');
    await advanceTimers(2000);
    expect(shells()).toBe(0);
  });

  // A false result must arrive as false and not be taken for a dismissal without one.
  it('resolves with a falsy result too', async () => {
    await renderManager();
    const { answer } = await act(async () => ({ answer: manager.modalPortal(Vote, null) }));
    await click('#against');
    expect(await answer).toBe(false);
  });

  it('resolves a confirmation with false when it is dismissed or its manager unmounts', async () => {
    await renderManager();
    const ask = () => act(async () => ({ answer: confirmModal(manager, { title: 'sure' }) }));
    const yes = await ask();
    // The last button is Yes.
    await click('.confirmmodal-actions button:last-child');
    const no = await ask();
    await press('Escape');
    const gone = await ask();
    // Unmounts the manager while its question is open. The promise must still settle, or the
    // `Promise.all` below would hang.
    await render(null);
    expect(await Promise.all([yes.answer, no.answer, gone.answer])).toEqual([true, false, false]);
  });
});

describe('navigation while a popover is open', () => {
  it('closes it: going back is cancelled, any other navigation proceeds once', async () => {
    // Starts on the second entry, so that there is a page to go back to.
    const history = createMemoryHistory({ initialEntries: ['/home', '/page'], initialIndex: 1 });
    const closed: string[] = [];
    const show = (shown: boolean) =>
      render(
        <Router history={history}>
          <Popover show={shown}>
            <Leaving onLeave={() => closed.push('below')} />
          </Popover>
          <Popover show={shown}>
            <Leaving onLeave={() => closed.push('above')} />
          </Popover>
        </Router>,
      );
    await show(true);
    await act(async () => history.back());
    // The newest guard is asked first, and its refusal ends the round, so the lower popover is not
    // asked.
    expect([history.location.pathname, closed]).toEqual(['/page', ['above']]);
    await act(async () => history.push('/next'));
    // Both guards allow the push and are asked once more each, from the top down. A retry that
    // asked them again would add further names.
    expect([history.location.pathname, closed]).toEqual(['/next', ['above', 'above', 'below']]);
    // While closing they are still visible but no longer block navigation.
    await show(false);
    await act(async () => history.back());
    // The count stays at 3: no guard was asked, and going back from "/next" reaches "/page".
    expect([history.location.pathname, closed.length]).toEqual(['/page', 3]);
  });
});
