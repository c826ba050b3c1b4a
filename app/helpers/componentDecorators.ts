import { type Component, type ComponentClass, createElement, type ReactNode } from 'react';
import { connect } from 'react-redux';
import type { AppDispatch, AppState } from '#app/types/state.ts';
import { debounced, type ThrottleOptions, throttled } from './async/rateLimit.ts';
import { AllInjected, type InjectedEntries } from './injectedContext.ts';

/** Legacy-style decorators for class components and their methods. Function components use hooks. */

type Method = (this: unknown, ...args: unknown[]) => unknown;
type MethodDecorator = (
  prototype: object,
  name: string | symbol,
  descriptor: PropertyDescriptor,
) => PropertyDescriptor;

// A decorator accepts a component class with any props and returns the same type.
type AnyComponentClass = new (props: never) => Component;

function replaceMethod(makeMethod: (method: Method) => Method): MethodDecorator {
  return (_prototype, _name, descriptor) => ({ ...descriptor, value: makeMethod(descriptor.value) });
}

/** Declares the entries that a class reads from `this.context`. */
export function injectcontext(_entries: Partial<Record<keyof InjectedEntries, 'object'>>) {
  return (component: AnyComponentClass): void => {
    Object.assign(component, { contextType: AllInjected });
  };
}

/** Binds a method to its instance on first access, so that it can be passed as a callback. */
export function autobind(): MethodDecorator {
  return (prototype, name, descriptor) => {
    const method: unknown = descriptor.value;
    if (typeof method !== 'function') {
      throw new Error(`@autobind decorator can only be applied to methods not: ${typeof method}`);
    }
    return {
      configurable: true,
      get(this: object) {
        if (this === prototype || Object.hasOwn(this, name)) return method;
        const bound = method.bind(this);
        Object.defineProperty(this, name, { value: bound, writable: true, configurable: true });
        return bound;
      },
    };
  };
}

/** The timer is shared by all instances: only the last call runs. */
export function debounce(wait = 300, immediate = false): MethodDecorator {
  return replaceMethod((method) => debounced(method, wait, immediate));
}

/** The throttle interval is shared by all instances. */
export function throttle(wait = 300, options: ThrottleOptions = {}): MethodDecorator {
  return replaceMethod((method) => throttled(method, wait, options));
}

function callOnEvent(...operations: ('stopPropagation' | 'preventDefault')[]): MethodDecorator {
  return replaceMethod(
    (method) =>
      function (event, ...args) {
        const target = event as Partial<Event> | null | undefined;
        for (const operation of operations) {
          if (typeof target?.[operation] === 'function') target[operation]();
        }
        method.call(this, event, ...args);
      },
  );
}

/** @public Class components of other builds use it. */
export const stopPropagation = () => callOnEvent('stopPropagation');
/** @public Class components of other builds use it. */
export const preventDefault = () => callOnEvent('preventDefault');
export const killevent = () => callOnEvent('stopPropagation', 'preventDefault');

type RenderErrorFallback = string | ComponentClass<{ error: unknown }> | ((error: unknown) => ReactNode);

function isComponentClass(fallback: RenderErrorFallback): fallback is ComponentClass<{ error: unknown }> {
  return typeof fallback === 'function' && Boolean(fallback.prototype?.isReactComponent);
}

function renderFallback(fallback: RenderErrorFallback | undefined, error: unknown): ReactNode {
  if (!fallback) return createElement('div', null, error instanceof Error ? error.message : String(error));
  if (typeof fallback === 'string') return createElement('div', null, fallback);
  return isComponentClass(fallback) ? createElement(fallback, { error }) : fallback(error);
}

/** Renders the fallback when the class's own `render` throws. */
export function handleRenderError(fallback?: RenderErrorFallback) {
  return (component: AnyComponentClass): void => {
    const { render } = component.prototype as Component;
    Object.assign(component.prototype, {
      render(this: Component) {
        try {
          return render.call(this);
        } catch (error) {
          return renderFallback(fallback, error);
        }
      },
      componentDidCatch(error: unknown) {
        console.error(error);
      },
    });
  };
}

/** Wraps the class in a higher-order component. */
export function hoc(factory: (...args: never[]) => unknown, ...args: unknown[]) {
  // The replacement takes the class's name, and so its type.
  const wrap = (args.length > 0 ? (factory as Method)(...args) : factory) as <C>(component: C) => C;
  return <C extends AnyComponentClass>(component: C): C => wrap(component);
}

type Props = Record<string, unknown>;

/** Decorator form of react-redux's `connect`. */
export function connectwith(
  mapState?: ((state: AppState, ownProps: never) => object) | null,
  mapDispatch?: ((dispatch: AppDispatch, ownProps: never) => object) | object | null,
  mergeProps?: ((stateProps: Props, dispatchProps: Props, ownProps: Props) => object) | null,
  options?: Parameters<typeof connect>[3],
) {
  return hoc((connect as Method)(mapState, mapDispatch, mergeProps, options) as Method);
}
