import {
  type ComponentType,
  createElement,
  memo,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { ProvideInjected, useInjected } from '#app/helpers/injectedContext.ts';
import type { CallerProps, PopoverHandle, PopoverManagerHandle, ResultOf } from '#app/types/state.ts';
import { modalVariant, withVariant } from './modalVariants.ts';
import { Popover, type PopoverProps } from './Popover.tsx';

/** Imperative API for popovers and modals: show a component and await its result. */

declare module '#app/helpers/injectedContext.ts' {
  interface InjectedEntries {
    popovermgr: PopoverManagerHandle;
  }
}

interface Entry {
  id: number;
  component: ComponentType<never>;
  props: object;
  popover: Partial<PopoverProps>;
  show: boolean;
  settle(value?: unknown): void;
}

/** Delay before a closed popover is unmounted, just longer than its exit transition. */
const removalTime = 1100;

const noProps = {};

function useEntries() {
  const [entries, setEntries] = useState<Entry[]>([]);
  const lastId = useRef(0);

  // Popovers still open when the manager unmounts resolve with undefined.
  const pending = useRef(new Set<Entry>());
  useEffect(() => {
    const waiting = pending.current;
    return () => {
      for (const entry of waiting) entry.settle();
    };
  }, []);

  const [manager] = useState<PopoverManagerHandle>(() => {
    const change = (id: number, changes: Partial<Entry>) =>
      setEntries((all) => all.map((entry) => (entry.id === id ? { ...entry, ...changes } : entry)));

    function open<Props>(
      component: ComponentType<Props>,
      props: object | null | undefined,
      popover: Partial<PopoverProps>,
    ): PopoverHandle<ResultOf<Props>, CallerProps<Props>> {
      lastId.current += 1;
      const id = lastId.current;
      const { promise, resolve } = withResolvers<ResultOf<Props>>();
      const entry: Entry = {
        id,
        component: component as ComponentType<never>,
        props: props ?? noProps,
        popover,
        show: true,
        settle(value: ResultOf<Props>) {
          if (!pending.current.delete(entry)) return;
          change(id, { show: false });
          setTimeout(() => setEntries((all) => all.filter((other) => other.id !== id)), removalTime);
          resolve(value);
        },
      };
      pending.current.add(entry);
      setEntries((all) => [...all, entry]);
      return Object.assign(promise, {
        setProps: (changed: object) => change(id, { props: changed }),
        close: entry.settle,
      });
    }

    return {
      popoverPortal: (anchor, component, ...[props, className, options]) =>
        open(component, props, { parent: anchor, className, ...options }),
      modalPortal: (component, ...[props, className]) =>
        open(component, props, withVariant(modalVariant, className)),
    };
  });
  return { entries, manager };
}

/** Memoised: a popover that passes its props on to another one would otherwise re-render itself without end. */
const EntryPopover = memo(({ entry: { component, props, popover, show, settle } }: { entry: Entry }) => (
  <Popover {...popover} show={show} onhide={settle}>
    {/* The caller vouches for the props; the popover adds its own. */}
    {createElement(component as ComponentType<object>, props)}
  </Popover>
));

export interface PopoverManagerProps {
  ref?: Ref<PopoverManagerHandle>;
  /** Descendants can inject the manager as "popovermgr". */
  children?: ReactNode;
}

export function PopoverManager({ ref, children }: PopoverManagerProps) {
  const { entries, manager } = useEntries();
  useImperativeHandle(ref, () => manager, [manager]);
  return (
    <ProvideInjected name="popovermgr" value={manager}>
      {children}
      {entries.map((entry) => (
        <EntryPopover key={entry.id} entry={entry} />
      ))}
    </ProvideInjected>
  );
}

/** Returns the nearest manager, or null. */
const usePopoverManager = (): PopoverManagerHandle | null => useInjected('popovermgr', null);

/** Passes the nearest manager to its child function, creating one if there is none. */
export function WithPopoverManager({ children }: { children(popovermgr: PopoverManagerHandle): ReactNode }) {
  const nearest = usePopoverManager();
  return nearest ? (
    children(nearest)
  ) : (
    <PopoverManager>
      <WithPopoverManager>{children}</WithPopoverManager>
    </PopoverManager>
  );
}

/** Injects the nearest manager as the prop "popovermgr". */
export function withPopoverManagerHOC<Props extends { popovermgr: PopoverManagerHandle }>(
  Component: ComponentType<Props>,
): ComponentType<Omit<Props, 'popovermgr'>> {
  return (props) => (
    <WithPopoverManager>
      {(popovermgr) => createElement(Component, { ...props, popovermgr } as unknown as Props)}
    </WithPopoverManager>
  );
}

/**
 * Decorator form of `withPopoverManagerHOC`.
 *
 * @public Class components of other builds use it.
 */
export const injectPopoverManager = () => withPopoverManagerHOC;
