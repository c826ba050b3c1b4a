import { useEffect, useEffectEvent } from 'react';

export const reconnectEvent = 'velmar.realtime.reconnect';

/** Listens to an event of the body, where the hub's messages are dispatched. Without a name it does nothing. */
export function useBodyEvent<Detail>(name: string | undefined, handle: (detail: Detail) => void): void {
  const listener = useEffectEvent((event: Event) => handle((event as CustomEvent<Detail>).detail));
  useEffect(() => {
    if (!name) return undefined;
    const listen = (event: Event) => listener(event);
    document.body.addEventListener(name, listen);
    return () => document.body.removeEventListener(name, listen);
  }, [name]);
}
