/** Name prefix of the cookies that hold what belongs to the person at the device, who may leave it to another. */
export const personalCookiePrefix = 'livesession';

/** Names and values are not encoded: callers must encode any ";" or "=". */
export function listCookies(): { name: string; value: string }[] {
  if (typeof document === 'undefined' || !document.cookie) return [];
  return document.cookie.split(';').map((piece) => {
    const [name = '', ...value] = piece.trim().split('=');
    return { name, value: value.join('=') };
  });
}

export function readCookie(name: string): string | undefined {
  return listCookies().find((cookie) => cookie.name === name)?.value;
}

/** `secure` keeps the cookie to https and to requests of the site itself; on plain http it has no effect. */
export function writeCookie(name: string, value: string, options: { days: number; secure?: boolean }): void {
  const expires = new Date(Date.now() + options.days * 86_400_000);
  const guard = options.secure && location.protocol === 'https:' ? ';secure;samesite=lax' : '';
  // biome-ignore lint/suspicious/noDocumentCookie: the Cookie Store API is missing in most phones' web views
  document.cookie = `${name}=${value};expires=${expires.toUTCString()};path=/${guard}`;
}

export function removeCookie(name: string): void {
  // biome-ignore lint/suspicious/noDocumentCookie: as above
  document.cookie = `${name}=;expires=${new Date(0).toUTCString()};path=/`;
}

export function clearPersonalCookies(): void {
  for (const { name } of listCookies()) if (name.startsWith(personalCookiePrefix)) removeCookie(name);
}
