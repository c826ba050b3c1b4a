// @vitest-environment jsdom
import { Component, type ReactNode } from 'react';
import { Provider } from 'react-redux';
import { legacy_createStore } from 'redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createTestRoot } from '#app/testing/testRoot.ts';
import type { UrlService } from '#app/types/pages.ts';
import {
  autobind,
  connectwith,
  debounce,
  handleRenderError,
  injectcontext,
  killevent,
  throttle,
} from './componentDecorators.ts';
import { type InjectedEntries, ProvideInjected, useInjected } from './injectedContext.ts';

// Pins Date as well as the timers, so the delays that play records are exact and no test waits in
// real time.
beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
});

afterEach(() => {
  vi.useRealTimers();
});

function render(element: ReactNode): string {
  const { host, renderSync } = createTestRoot();
  renderSync(element);
  return host.innerHTML;
}

/** Calls the method at the given times; returns when it ran, with which argument, and the calls' results. */
function play(decorator: ReturnType<typeof debounce>, times: number[]) {
  // Times are measured from here, so the expected texts don't depend on the pinned clock value.
  const start = Date.now();
  const runs: string[] = [];
  class Played {
    /**
     * The decorator runs once, when the class is defined, so one wrapper with one timer sits on
     * the prototype.
     */
    @decorator
    run(argument: string) {
      runs.push(`${argument} at ${Date.now() - start}`);
      return argument;
    }
  }
  const returned = times.map((time) => {
    // Advances by the gap since the previous call: for 0, 100 and 250 the steps are 0, 100 and
    // 150. A timer that falls due within a step fires before the next call is made.
    vi.advanceTimersByTime(start + time - Date.now());
    // Another instance each time: they share the state.
    return new Played().run(`call ${time}`);
  });
  // Lets a run that is still pending happen. The results in returned were collected before this,
  // so they can't include it.
  vi.runAllTimers();
  return { runs, returned };
}

// Each row gives the decorator, the call times and the expected runs, with a wait of 300. Debounce
// restarts its wait at each call, so 0, 100 and 200 lead to one run at 200 + 300 = 500. With
// immediate set, 600 runs at once because 400 have passed since the call at 200. Throttle runs the
// call at 0, then the latest held one when the interval ends at 300.
it.each([
  ['debounce', debounce(), [0, 100, 200], ['call 200 at 500']],
  ['debounce at once', debounce(300, true), [0, 100, 200, 600], ['call 0 at 0', 'call 600 at 600']],
  ['throttle', throttle(), [0, 100, 250], ['call 0 at 0', 'call 250 at 300']],
  ['throttle without the first call', throttle(300, { leading: false }), [0], ['call 0 at 300']],
  ['throttle without the last call', throttle(300, { trailing: false }), [0, 100], ['call 0 at 0']],
])('%s', (_name, decorator, times, runs) => {
  expect(play(decorator, times).runs).toEqual(runs);
});

it('a throttled call returns the result of the latest run', () => {
  // The calls at 100 and 250 fall inside the interval and get the result of the run at 0; the run
  // at 300 comes too late for them.
  expect(play(throttle(), [0, 100, 250]).returned).toEqual(['call 0', 'call 0', 'call 0']);
});

it('binds a method to each instance once', () => {
  class Bound {
    @autobind()
    self() {
      return this;
    }
  }
  const [one, other] = [new Bound(), new Bound()];
  // Reading the property triggers the getter, which stores the bound function on the instance. The
  // later read of one.self therefore gives the same function, and other gets its own.
  const { self } = one;
  expect(self()).toBe(one);
  expect(one.self).toBe(self);
  expect(other.self()).toBe(other);
  // The check happens when the decorator is applied, so a wrong use fails at class definition and
  // not at the first call.
  expect(() => autobind()({}, 'x', { value: 1 })).toThrow(
    '@autobind decorator can only be applied to methods not: number',
  );
});

it('stops an event before the method runs, and takes any other argument', () => {
  const seen: unknown[] = [];
  class Clicked {
    @killevent()
    click(event?: unknown) {
      // Records the state at the moment the method runs: true shows that preventDefault was called
      // before it. Text and undefined have no such functions, so they pass through untouched.
      seen.push(event instanceof Event ? event.defaultPrevented : event);
    }
  }
  // Without cancelable, preventDefault would have no effect and defaultPrevented would stay false.
  new Clicked().click(new Event('click', { cancelable: true }));
  new Clicked().click('text');
  new Clicked().click();
  expect(seen).toEqual([true, 'text', undefined]);
});

/**
 * The subclasses below inherit this render. The decorator reads it through the prototype chain and
 * puts its wrapper on the subclass's own prototype, so this class keeps throwing.
 */
class Failing extends Component {
  override render(): ReactNode {
    throw new Error('broken');
  }
}

@handleRenderError()
class FailingPlain extends Failing {}

@handleRenderError('Oops')
class FailingWithText extends Failing {}

class Shown extends Component<{ error: unknown }> {
  override render() {
    return <i>{String(this.props.error)}</i>;
  }
}

/**
 * Recognised as a component by isReactComponent on its prototype, so it is rendered as an element
 * with an error prop.
 */
@handleRenderError(Shown)
class FailingWithClass extends Failing {}

/**
 * An arrow function has no prototype, so it is called directly with the error.
 */
@handleRenderError((error) => <b>{String(error)}</b>)
class FailingWithFunction extends Failing {}

it.each([
  ['the message', FailingPlain, '<div>broken</div>'],
  ['a text', FailingWithText, '<div>Oops</div>'],
  ['a component class', FailingWithClass, '<i>Error: broken</i>'],
  ['a function', FailingWithFunction, '<b>Error: broken</b>'],
])('shows %s when a class fails to render', (_fallback, Rendered, html) => {
  expect(render(<Rendered />)).toBe(html);
});

@injectcontext({ urlservice: 'object' })
class Linked extends Component {
  /**
   * Only types the inherited property; a real field would be set on the instance after the base
   * constructor has run.
   */
  declare context: InjectedEntries;
  override render() {
    return this.context.urlservice.pageUrl('a');
  }
}

function Hooked() {
  // Nothing provides currentBlocContent here. The null fallback keeps useInjected from throwing
  // and shows up as the text "null" in the expected markup.
  return useInjected('urlservice').pageUrl('b') + useInjected('currentBlocContent', null);
}

// Linked reads the merged AllInjected object, where the inner provider's value replaces the outer
// one, while Hooked reads the context of the single entry. Both paths must yield /near/.
it('provides context entries to classes and to functions, the nearest one first', () => {
  const urls = (base: string): UrlService => ({ pageUrl: (path) => base + path, contentUrl: (path) => path });
  expect(
    render(
      <ProvideInjected name="urlservice" value={urls('/far/')}>
        <ProvideInjected name="urlservice" value={urls('/near/')}>
          <Linked /> <Hooked />
        </ProvideInjected>
      </ProvideInjected>,
    ),
  ).toBe('/near/a /near/bnull');
});

/**
 * The class decorator's return value replaces the class, so the name Connected refers to the
 * component that connect made, which fills in origin.
 */
@connectwith((state) => ({ origin: state.appMetaData.origin }))
class Connected extends Component<{ origin?: string }> {
  override render() {
    return this.props.origin;
  }
}

it('binds a class to the store', () => {
  const store = legacy_createStore(() => ({ appMetaData: { origin: 'here' } }));
  expect(
    render(
      <Provider store={store}>
        <Connected />
      </Provider>,
    ),
  ).toBe('here');
});
