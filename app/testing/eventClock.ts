/** In jsdom, the time of an event is not on the same clock as `performance.now()`, which browsers guarantee. */
if (typeof Event !== 'undefined') {
  Object.defineProperty(Event.prototype, 'timeStamp', { get: () => performance.now() });
}

export {};
