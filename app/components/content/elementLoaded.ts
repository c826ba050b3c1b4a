/** Resolves on the element's load event and rejects on its error event. */
export function elementLoaded(element: HTMLScriptElement | HTMLLinkElement): Promise<void> {
  return new Promise((resolve, reject) => {
    element.addEventListener('load', () => resolve(), { once: true });
    element.addEventListener('error', () => reject(new Error(`cannot load ${element.getAttribute('src')}`)), {
      once: true,
    });
  });
}
