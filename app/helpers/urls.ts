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

/** The scheme as a browser reads it: without the blanks and control characters that hide it from a plain test. */
function schemeOf(address: string): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: these are the characters to remove
  const bare = address.replace(/[\u0000-\u0020\u007f-\u00a0\u200b-\u200f\u2028\u2029\ufeff]/g, '');
  return /^[^:/?#]*(?=:)/.exec(bare)?.[0].toLowerCase() ?? '';
}

/** An address from outside that may be opened; undefined when it would run code in the page. */
export function safeExternalUrl(address: string | null | undefined): string | undefined {
  if (!address) return undefined;
  return ['javascript', 'vbscript', 'data'].includes(schemeOf(address)) ? undefined : address;
}

/** The same for what an element shows: a picture written into the address is fine there. */
export function safeSourceUrl(address: string | null | undefined): string | undefined {
  return address && /^data:image\//i.test(address.trim()) ? address : safeExternalUrl(address);
}

/** An address as a CSS value, `url('…')`, that cannot end the value early. */
export function cssUrl(address: string): string {
  const encoded = address.replace(
    /['"\\()\r\n\f]/g,
    (character) => `%${character.charCodeAt(0).toString(16).toUpperCase().padStart(2, '0')}`,
  );
  return `url('${encoded}')`;
}
