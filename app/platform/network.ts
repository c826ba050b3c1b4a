/** False only when the device knows that it has no network; true promises nothing. */
export function isOnline(): boolean {
  return navigator.onLine !== false;
}

/** Runs each time the network comes back. Gives the function that ends it. */
export function onOnline(handler: () => void): () => void {
  const whenOnline = () => {
    if (isOnline()) handler();
  };
  window.addEventListener('online', whenOnline);
  return () => window.removeEventListener('online', whenOnline);
}
