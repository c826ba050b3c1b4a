import { type Component, type ComponentClass, createElement, type ReactNode } from 'react';
import { connect } from 'react-redux';
import type { AppDispatch, AppState } from '#app/types/state.ts';
import { debounced, type ThrottleOptions, throttled } from './callRate.ts';
import { AllInjected, type InjectedEntries } from './injectedContext.ts';

/** Decorators of the older form, for component classes and their methods. Function components use hooks. */

type Method = (this: unknown, ...args: unknown[]) => unknown;
type MethodDecorator = (
  table: object,
  name: string | symbol,
  descriptor: PropertyDescriptor,
) => PropertyDescriptor;

// Props are left open: a decorator takes any component class and gives the same type back.
type AnyComponentClass = new (props: never) => Component;

function replaceMethod(makeMethod: (method: Method) => Method): MethodDecorator {
  return (_table, _name, descriptor) => ({ ...descriptor, value: makeMethod(descriptor.value) });
}

/** Declares the entries that a class reads from `this.context`. */
export function injectcontext(_entries: Partial<Record<keyof InjectedEntries, 'object'>>) {
  return (component: AnyComponentClass): void => {
    Object.assign(component, { contextType: AllInjected });
  };
}

/** Binds a method to its instance at the first read, so that it can be handed to children. */
export function autobind(): MethodDecorator {
  return (table, name, descriptor) => {
    const method: unknown = descriptor.value;
    if (typeof method !== 'function') {
      throw new Error(`@autobind decorator can only be applied to methods not: ${typeof method}`);
    }
    return {
      configurable: true,
      get(this: object) {
        if (this === table || Object.hasOwn(this, name)) return method;
        const bound = method.bind(this);
        Object.defineProperty(this, name, { value: bound, writable: true, configurable: true });
        return bound;
      },
    };
  };
}

/** All instances share the burst: only the last caller's call runs. */
export function debounce(wait = 300, immediate = false): MethodDecorator {
  return replaceMethod((method) => debounced(method, wait, immediate));
}

/** All instances share the wait. */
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

export const stopPropagation = () => callOnEvent('stopPropagation');
export const preventDefault = () => callOnEvent('preventDefault');
export const killevent = () => callOnEvent('stopPropagation', 'preventDefault');

type RenderErrorFallback = string | ComponentClass<{ error: unknown }> | ((error: unknown) => ReactNode);

function isComponentClass(fallback: RenderErrorFallback): fallback is ComponentClass<{ error: unknown }> {
  return typeof fallback === 'function' && Boolean(fallback.prototype?.isReactComponent);
}

function drawFallback(fallback: RenderErrorFallback | undefined, error: unknown): ReactNode {
  if (!fallback) return createElement('div', null, error instanceof Error ? error.message : String(error));
  if (typeof fallback === 'string') return createElement('div', null, fallback);
  return isComponentClass(fallback) ? createElement(fallback, { error }) : fallback(error);
}

/** Shows the fallback when the class's own drawing fails. */
export function handleRenderError(fallback?: RenderErrorFallback) {
  return (component: AnyComponentClass): void => {
    const { render } = component.prototype as Component;
    Object.assign(component.prototype, {
      render(this: Component) {
        try {
          return render.call(this);
        } catch (error) {
          return drawFallback(fallback, error);
        }
      },
      componentDidCatch(error: unknown) {
        console.error(error);
      },
    });
  };
}

/** Replaces the class by what a higher-order component makes of it. */
export function hoc(factory: (...args: never[]) => unknown, ...args: unknown[]) {
  // The replacement takes the class's name, and so its type.
  const wrap = (args.length > 0 ? (factory as Method)(...args) : factory) as <C>(component: C) => C;
  return <C extends AnyComponentClass>(component: C): C => wrap(component);
}

type Props = Record<string, unknown>;

/** Binds a class to the store. */
export function connectwith(
  mapState?: ((state: AppState, ownProps: never) => object) | null,
  mapDispatch?: ((dispatch: AppDispatch, ownProps: never) => object) | object | null,
  mergeProps?: ((stateProps: Props, dispatchProps: Props, ownProps: Props) => object) | null,
  options?: Parameters<typeof connect>[3],
) {
  return hoc((connect as Method)(mapState, mapDispatch, mergeProps, options) as Method);
}
