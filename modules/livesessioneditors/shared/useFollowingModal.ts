import { type ComponentType, useEffect, useLayoutEffect, useRef } from 'react';
import type { CallerProps, PopoverHandle, PopoverManagerHandle, PropsArguments } from '#app/types/state.ts';

/**
 * Returns a function that opens a modal. While open, the modal receives the caller's latest props. It closes with
 * the caller, since it would otherwise edit an outdated record.
 */
export function useFollowingModal<Props>(
  popovermgr: PopoverManagerHandle,
  component: ComponentType<Props>,
  props: CallerProps<NoInfer<Props>>,
  className: string,
): () => void {
  const modal = useRef<PopoverHandle<unknown, CallerProps<Props>>>(null);
  // A layout effect updates a controlled input within its own event; any later and its caret jumps to the end.
  useLayoutEffect(() => modal.current?.setProps(props));
  useEffect(() => () => modal.current?.close(), []);

  return () => {
    if (modal.current) return;
    const rest = [props, className] as PropsArguments<CallerProps<Props>, [className?: string]>;
    const opened = popovermgr.modalPortal<Props>(component, ...rest);
    modal.current = opened;
    void opened.then(() => {
      modal.current = null;
    });
  };
}
