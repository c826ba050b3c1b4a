/** What the file systems of phones and computers accept, in bytes. */
const maxLength = 255;

/** The start of a text, without a character that would be cut in two. */
function firstBytes(text: string, count: number): string {
  const { read } = new TextEncoder().encodeInto(text, new Uint8Array(count));
  return text.slice(0, read);
}

/** Makes a valid file name of any text. Dates have slashes and colons, and sessions have long titles. */
export function toFileName(text: string): string {
  const name = text.replace(/[\p{Cc}/:\\?*"<>|]/gu, '-');
  const extension = /\.\w{1,10}$/.exec(name)?.[0] ?? '';
  return firstBytes(name.slice(0, name.length - extension.length), maxLength - extension.length) + extension;
}
