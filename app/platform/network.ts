/** False only when the device knows it is offline; true doesn't guarantee connectivity. */
export function isOnline(): boolean {
  return navigator.onLine !== false;
}

/** Calls the handler each time the network comes back. Returns a function that unsubscribes. */
export function onOnline(handler: () => void): () => void {
  const whenOnline = () => {
    if (isOnline()) handler();
  };
  window.addEventListener('online', whenOnline);
  return () => window.removeEventListener('online', whenOnline);
}
