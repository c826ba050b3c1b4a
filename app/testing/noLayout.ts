/** jsdom has no layout, and lacks these APIs. Here no element is ever resized or scrolled. */
if (typeof Element !== 'undefined') {
  Element.prototype.scrollIntoView = () => {};
  globalThis.ResizeObserver = class {
    observe() {}
    unobserve() {}
    disconnect() {}
  };
}

export {};
