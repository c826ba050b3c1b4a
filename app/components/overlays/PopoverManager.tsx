import {
  type ComponentType,
  createElement,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { ProvideInjected, useInjected } from '#app/helpers/injectedContext.ts';
import { withResolvers } from '#app/helpers/withResolvers.ts';
import type { PopoverHandle, PopoverManagerHandle } from '#app/types/state.ts';
import { Popover, type PopoverProps } from './Popover.tsx';
import { modalLook, withLook } from './popoverLooks.ts';

/** Shows components in popovers and modals for code that only waits for their result. */

declare module '#app/helpers/injectedContext.ts' {
  interface InjectedEntries {
    popovermgr: PopoverManagerHandle;
  }
}

interface Entry {
  id: number;
  component: ComponentType<never>;
  props: Record<string, unknown>;
  popover: Partial<PopoverProps>;
  show: boolean;
  settle(value?: unknown): void;
}

/** After this a closed popover has left the page. */
const removalTime = 1100;

const noProps = {};

function useEntries() {
  const [entries, setEntries] = useState<Entry[]>([]);
  const lastId = useRef(0);

  // Whoever still waits when the manager goes gets no value.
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

    function open(
      component: ComponentType<never>,
      props: Record<string, unknown> | null | undefined,
      popover: Partial<PopoverProps>,
    ): PopoverHandle {
      lastId.current += 1;
      const id = lastId.current;
      const { promise, resolve } = withResolvers<unknown>();
      const entry: Entry = {
        id,
        component,
        props: props ?? noProps,
        popover,
        show: true,
        settle(value) {
          if (!pending.current.delete(entry)) return;
          change(id, { show: false });
          setTimeout(() => setEntries((all) => all.filter((other) => other.id !== id)), removalTime);
          resolve(value);
        },
      };
      pending.current.add(entry);
      setEntries((all) => [...all, entry]);
      return Object.assign(promise, {
        setProps: (changed: Record<string, unknown>) => change(id, { props: changed }),
        close: entry.settle,
      });
    }

    return {
      popoverPortal: (anchor, component, props, className, options) =>
        open(component, props, { parent: anchor, className, ...options }),
      modalPortal: (component, props, className) => open(component, props, withLook(modalLook, className)),
    };
  });
  return { entries, manager };
}

export interface PopoverManagerProps {
  ref?: Ref<PopoverManagerHandle>;
  /** Everything inside can ask for the manager as "popovermgr". */
  children?: ReactNode;
}

export function PopoverManager({ ref, children }: PopoverManagerProps) {
  const { entries, manager } = useEntries();
  useImperativeHandle(ref, () => manager, [manager]);
  return (
    <ProvideInjected name="popovermgr" value={manager}>
      {children}
      {entries.map(({ id, component, props, popover, show, settle }) => (
        <Popover key={id} {...popover} show={show} onhide={settle}>
          {/* The caller vouches for the props; the popover adds its own. */}
          {createElement(component as ComponentType<Record<string, unknown>>, props)}
        </Popover>
      ))}
    </ProvideInjected>
  );
}

/** The manager around a component; nothing when there is none. */
const usePopoverManager = (): PopoverManagerHandle | null => useInjected('popovermgr', null);

/** Hands the nearest manager to its child function, and brings one where there is none. */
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

/** Gives a component the nearest manager as its prop "popovermgr". */
export function withPopoverManagerHOC<Props extends { popovermgr: PopoverManagerHandle }>(
  Component: ComponentType<Props>,
): ComponentType<Omit<Props, 'popovermgr'>> {
  return (props) => (
    <WithPopoverManager>
      {(popovermgr) => createElement(Component, { ...props, popovermgr } as unknown as Props)}
    </WithPopoverManager>
  );
}

/** The same as a decorator. */
export const injectPopoverManager = () => withPopoverManagerHOC;
