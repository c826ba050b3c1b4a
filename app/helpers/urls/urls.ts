/** Joins segments with one "/" between them and none at the ends. */
export function pathCombine(...segments: string[]): string {
  return segments
    .map((segment) => segment.replace(/^\//, '').replace(/\/$/, ''))
    .filter(Boolean)
    .join('/');
}

let link: HTMLAnchorElement | undefined;

export function getAbsoluteUrl(url: string): string {
  link ??= document.createElement('a');
  link.href = url;
  return link.href;
}

/** Returns the scheme as a browser parses it, ignoring the whitespace and control characters that could hide it. */
function schemeOf(url: string): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: these are the characters to remove
  const bare = url.replace(/[\u0000-\u0020\u007f-\u00a0\u200b-\u200f\u2028\u2029\ufeff]/g, '');
  return /^[^:/?#]*(?=:)/.exec(bare)?.[0].toLowerCase() ?? '';
}

/** People write "www.example.org", which a browser would look for on the app's own host. */
export const withHost = (url: string): string => url.replace(/^\s*(?=www\.)/i, 'https://');

/** The same for a field that only holds websites, in which "example.org" is no path of the app. */
export const websiteUrl = (url: string): string =>
  url.replace(/^\s*(?=[\p{L}\d-]+(\.[\p{L}\d-]+)+([/:?#\s]|$))/u, 'https://');

/** URLs that organisers may link to. Any other scheme is another app's, such as "webcal:" or "geo:". */
export const organiserUris = /^(?!(\w*script|data|file|blob|filesystem):)/i;

/** Returns an organiser's URL unless it could run code or open a file. */
export const organiserUrl = (url: string | null | undefined): string | undefined =>
  url && organiserUris.test(`${schemeOf(url)}:`) ? withHost(url) : undefined;

/** Returns an untrusted URL if it is safe to open. It may be relative; others could run code or open a file or an app. */
export function safeExternalUrl(url: string | null | undefined): string | undefined {
  return url && /^(https?|mailto|tel|sms)?$/.test(schemeOf(url)) ? withHost(url) : undefined;
}

/** Like `safeExternalUrl`, for `src` attributes: image data and the page's own blobs are allowed. */
export function safeSourceUrl(url: string | null | undefined): string | undefined {
  return url && /^(data:image\/|blob:)/i.test(url.trim()) ? url : safeExternalUrl(url);
}

/** Wraps a URL in CSS `url('…')`, escaping the characters that could end the value. */
export function cssUrl(url: string): string {
  const encoded = url.replace(
    /['"\\()\r\n\f]/g,
    (character) => `%${character.charCodeAt(0).toString(16).toUpperCase().padStart(2, '0')}`,
  );
  return `url('${encoded}')`;
}
