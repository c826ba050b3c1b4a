// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { advanceTimers } from '#app/testing/interactions.ts';
import { createTestRoot, type TestRoot } from '#app/testing/testRoot.ts';
import { getMaxDelay, getStaggerDelay, Stagger, Transitions, transitionStyle } from './animationKit.tsx';
import { FadeTransition, PageTransition } from './cssTransitions.tsx';
import { TransitionGroup } from './TransitionGroup.tsx';

let root: TestRoot;

beforeEach(() => {
  vi.useFakeTimers();
  root = createTestRoot();
});

afterEach(() => {
  vi.useRealTimers();
});

/**
 * The page's own class is its name, so a class list such as "one pagestransition-exit" shows which
 * page is in which phase.
 */
const Page = ({ name }: { name: string }) => <main className={name}>{name}</main>;

/**
 * Reads the DOM afresh at each call, in document order, so an exiting page shows up for as long as
 * it stays mounted.
 */
const classesAt = () => [...root.host.querySelectorAll('main')].map((page) => page.className);

describe('a transition group', () => {
  // Names serve as keys: a name left out of the next call is an exiting child, and a name that
  // comes back is the same child again.
  const show = (...pages: string[]) =>
    root.renderSync(
      <TransitionGroup>
        {pages.map((name) => (
          <PageTransition key={name} timeout={200}>
            <Page name={name} />
          </PageTransition>
        ))}
      </TransitionGroup>,
    );

  it('keeps an exiting page mounted until its transition has ended', async () => {
    show('one');
    expect(classesAt()).toEqual(['one']);
    show('two');
    expect(classesAt()).toEqual([
      'one pagestransition-exit pagestransition-exit-active',
      'two pagestransition-enter pagestransition-enter-active',
    ]);
    // One millisecond short of the end: the page leaves at 1000 ms, so the `timeout` of 200 passed
    // above is not what ends its exit here.
    await advanceTimers(999);
    expect(classesAt()).toHaveLength(2);
    await advanceTimers(1);
    expect(classesAt()).toEqual(['two']);
  });

  it('keeps a page that is added again while exiting', async () => {
    show('one', 'two');
    // No timer runs between these renders, so "one" is still exiting when it is added back. The
    // wait of 1000 ms below would expose an exit timer left running, as it would remove the page.
    show('two');
    show('one', 'two');
    await advanceTimers(1000);
    expect(classesAt()).toEqual(['one', 'two']);
  });
});

it('unmounts immediately when the exit transition is off', () => {
  const show = (shown: boolean) =>
    root.renderSync(
      <FadeTransition in={shown} exit={false} appear>
        <Page name="note" />
      </FadeTransition>,
    );
  show(true);
  expect(classesAt()).toEqual(['note fadetransition-appear fadetransition-appear-active']);
  // No time is advanced after this render: without an exit transition the element has to be gone
  // at once.
  show(false);
  expect(classesAt()).toEqual([]);
});

describe('staggered items', () => {
  it.each([
    [
      { delay: 200, chunk: 0, max: 2000 },
      15,
      [0, 200, 400, 600, 800, 1000, 1200, 1400, 1600, 1800, 2000, 2000],
    ],
    [{ delay: 100, chunk: 3, max: undefined }, 6, [0, 100, 200, 0, 100, 200]],
  ])('get increasing delays: %j', ({ delay, chunk, max }, count, expected) => {
    // The first case has no chunks, so index 10 reaches 10 * 200 = 2000 and index 11 is held at
    // that maximum. With chunks of 3, index 3 starts again at 0.
    const delays = Array.from({ length: count }, (_, index) => getStaggerDelay(index, chunk, delay, max));
    expect(delays.slice(0, expected.length)).toEqual(expected);
  });

  it('take as long as the last of them', () => {
    // Without chunks the fifth item waits 4 * 100 and then runs for 500, which makes 900. In
    // chunks of 3 the longest wait is 2 * 100, which makes 700.
    expect([getMaxDelay(5, 0, 100, 500), getMaxDelay(5, 3, 100, 500)]).toEqual([900, 700]);
  });

  it('start from their initial style, with the delay in the transition', () => {
    const presets = { enter: Transitions.enter.fadeFromBottom, exit: Transitions.exit.fade };
    expect(transitionStyle({ phase: 'entering', moving: false }, presets, 200)).toEqual({
      opacity: '0',
      transform: 'translateY(32px)',
      transition: 'opacity 260ms ease-in 200ms, transform 300ms ease-out 200ms',
    });
    // The same delay of 200 is passed, but an exiting item gets none in its transition.
    expect(transitionStyle({ phase: 'exiting', moving: true }, presets, 200)).toEqual({
      opacity: '0',
      transition: 'opacity 200ms ease-out',
    });
  });

  it('lose their inline styles once entered', async () => {
    root.renderSync(
      <Stagger appear delay={200} items={{ timeout: 300, enter: Transitions.enter.fade }}>
        <main key="a" />
        <main key="b" />
      </Stagger>,
    );
    const styles = () => [...root.host.querySelectorAll('main')].map(({ style }) => style.transition);
    expect(styles()).toEqual(['opacity 260ms ease-in', 'opacity 260ms ease-in 200ms']);
    await advanceTimers(300);
    // The first item is done after its timeout of 300; the second waits 200 first, so it needs 500
    // in total.
    expect(styles()).toEqual(['', 'opacity 260ms ease-in 200ms']);
    await advanceTimers(200);
    expect(styles()).toEqual(['', '']);
  });
});
