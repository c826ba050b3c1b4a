/**
 * The address of a file that lies beside the index page. On a web server the page's own address may be a deep
 * link, so the file is named from the root; local files of a phone shell have no root to start from.
 */
export const appFile = (path: string): string =>
  (window.location.protocol.startsWith('http') ? '/' : './') + path;
