const firstDelay = 1000;
export const maxReconnectDelay = 60_000;
/** A connection that lasts this long shows that the hub is healthy again. */
const stableAfter = 60_000;

/**
 * Returns a function that gives the pause before reconnecting, from how long the last connection lasted, both in
 * milliseconds. The pause doubles each time, and is jittered so that the devices in a hall don't return together.
 */
export function reconnectBackoff(): (connectedFor: number) => number {
  let delay = 0;
  return (connectedFor) => {
    delay = delay === 0 || connectedFor >= stableAfter ? firstDelay : Math.min(delay * 2, maxReconnectDelay);
    return (delay * (1 + Math.random())) / 2;
  };
}
