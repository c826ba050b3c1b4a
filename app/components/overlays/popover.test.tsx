// @vitest-environment jsdom
import { createMemoryHistory } from 'history';
import { act, type ReactNode } from 'react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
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
  vi.useFakeTimers();
  root = createTestRoot();
});

afterEach(() => {
  vi.useRealTimers();
});

const draw = (element: ReactNode) => root.draw(element);
const passes = (ms: number) => act(async () => vi.advanceTimersByTime(ms));
const press = (key: string) =>
  act(async () => document.dispatchEvent(new KeyboardEvent('keydown', { key, cancelable: true })));
const click = (selector: string) => act(async () => document.querySelector<HTMLElement>(selector)?.click());
const shells = () => document.querySelectorAll('.popover-shell').length;

interface ContentProps {
  popover?: PopoverDismissManager;
  onCompleted?(value?: unknown): void;
  canClose?(): boolean;
}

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
      onLeave();
      return action !== 'POP';
    }}
  />
);

describe('a popover', () => {
  it('gives its last drawing a second to leave, and is kept when it comes back in time', async () => {
    const show = (shown: boolean, text: string) => draw(<Popover show={shown}>{text}</Popover>);
    await show(true, 'first');
    const host = document.querySelector('.popover-wrapper');
    await show(false, 'second');
    expect(document.querySelector('.popover-shell.dismiss')?.textContent).toBe('first');
    await passes(900);
    await show(true, 'third');
    await passes(2000);
    expect(document.querySelector('.popover-wrapper')).toBe(host);
    expect(host?.textContent).toBe('third');
    await show(false, '');
    await passes(1000);
    expect(shells()).toBe(0);
  });

  it.each([
    ['the overlay', () => click('.popover-overlay')],
    ['beside the box', () => click('.popover-container')],
    ['Esc', () => press('Escape')],
    ['the back button', () => act(async () => document.dispatchEvent(new Event('backbutton')))],
  ])('asks before it closes by %s; a result closes it at once', async (_way, leave) => {
    const onhide = vi.fn();
    const canClose = vi.fn(() => false);
    await draw(
      <Popover show onhide={onhide}>
        <Question canClose={canClose} />
      </Popover>,
    );
    await leave();
    expect(onhide).not.toHaveBeenCalled();
    canClose.mockReturnValue(true);
    await leave();
    expect(onhide.mock.calls).toEqual([[undefined]]);
    canClose.mockReturnValue(false);
    await click('#answer');
    expect(onhide).toHaveBeenLastCalledWith('yes');
  });

  it('leaves Esc to the one above it, which gives it back as soon as it closes', async () => {
    const [below, above] = [vi.fn(), vi.fn()];
    const show = (shown: boolean) =>
      draw(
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
    expect([below.mock.calls.length, above.mock.calls.length]).toEqual([0, 1]);
    await show(false);
    await press('Escape');
    expect([below.mock.calls.length, above.mock.calls.length]).toEqual([1, 1]);
  });

  it('takes the focus and gives it back', async () => {
    const show = (shown: boolean) =>
      draw(
        <>
          <button type="button" id="opener">
            Open
          </button>
          <Popover show={shown} parent="#opener">
            <Question />
          </Popover>
        </>,
      );
    await show(false);
    document.getElementById('opener')?.focus();
    await show(true);
    const box = document.querySelector('.popover-modal');
    expect(document.activeElement).toBe(box);
    expect(box?.getAttribute('aria-label')).toBe('Open');
    await show(false);
    expect(document.activeElement?.id).toBe('opener');
  });

  it('shows and reports a content that fails to draw', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const handler = vi.fn();
    setPopoverGlobalErrorHandler(handler);
    await draw(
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
  const drawManager = (children?: ReactNode) =>
    draw(
      <PopoverManager
        ref={(handle) => {
          if (handle) manager = handle;
        }}
      >
        {children}
      </PopoverManager>,
    );

  it('settles with the value of the content, and takes new props meanwhile', async () => {
    await drawManager();
    const handle = await act(async () => ({
      promise: manager.modalPortal(Note, { text: 'one' }, 'small'),
    }));
    expect(document.querySelector('.popover-as-modal.small')?.textContent).toBe('one');
    await act(async () => handle.promise.setProps({ text: 'two' }));
    await click('#done');
    expect(await handle.promise).toBe('two');
    await passes(2000);
    expect(shells()).toBe(0);
  });

  it('settles also with a value that counts as nothing', async () => {
    await drawManager();
    const { answer } = await act(async () => ({ answer: manager.modalPortal(Vote, null) }));
    await click('#against');
    expect(await answer).toBe(false);
  });

  it('takes a closed question for a no, and one that goes with its manager too', async () => {
    await drawManager();
    const ask = () => act(async () => ({ answer: confirmModal(manager, { title: 'sure' }) }));
    const yes = await ask();
    await click('.confirmmodal-actions button:last-child');
    const no = await ask();
    await press('Escape');
    const gone = await ask();
    await draw(null);
    expect(await Promise.all([yes.answer, no.answer, gone.answer])).toEqual([true, false, false]);
  });
});

describe('navigation over what is open', () => {
  it('closes it: going back stays on the page, any other way goes on, once', async () => {
    const history = createMemoryHistory({ initialEntries: ['/home', '/page'], initialIndex: 1 });
    const closed: string[] = [];
    const show = (shown: boolean) =>
      draw(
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
    expect([history.location.pathname, closed]).toEqual(['/page', ['above']]);
    await act(async () => history.push('/next'));
    expect([history.location.pathname, closed]).toEqual(['/next', ['above', 'above', 'below']]);
    // Closing, they are still on the screen but no longer in the way.
    await show(false);
    await act(async () => history.back());
    expect([history.location.pathname, closed.length]).toEqual(['/page', 3]);
  });
});
