/**
 * Returns the URL of a file next to index.html. On a web server the page may be a deep link, so the URL is
 * root-relative; a phone shell's local files have no root, so there it is relative.
 */
export const appFile = (path: string): string =>
  (window.location.protocol.startsWith('http') ? '/' : './') + path;
