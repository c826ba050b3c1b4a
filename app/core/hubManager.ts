import { Manager } from 'socket.io-client';
import { maxReconnectDelay } from './reconnectBackoff.ts';

const managers = new Map<string, Manager>();

/**
 * The connection to a hub. All namespaces opened on it share one websocket. With a `Client`, it is replaced by one of
 * that client.
 */
export function hubManager(host: string, Client?: typeof Manager): Manager {
  const known = Client ? undefined : managers.get(host);
  if (known) return known;
  const manager = new (Client ?? Manager)(host, {
    transports: ['websocket'],
    reconnectionDelayMax: maxReconnectDelay,
    autoConnect: false,
  });
  managers.set(host, manager);
  return manager;
}
