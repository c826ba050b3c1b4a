/** A new sign-in, a later time or a slower pace is wanted. */
const withoutVerdict = [401, 408, 425, 429];

/**
 * Whether the platform has said no, be it for good or for now. It may also do so with status 200 and `hasErrors`; who
 * receives such a response throws it. Any other failure, such as a lost network, says nothing about what was sent: it
 * may have been accepted.
 */
export function isRefusal(error: unknown): boolean {
  const { status, hasErrors } = (error ?? {}) as { status?: unknown; hasErrors?: unknown };
  const code = Number(status);
  return Boolean(hasErrors) || (code >= 400 && code < 500 && !withoutVerdict.includes(code));
}

/**
 * For a reading before a save: refused, be it with a web page, it means that nothing is known, which must not keep the
 * save back.
 */
export const isRefusedReading = (error: unknown): boolean =>
  isRefusal(error) || isRefusal((error as Error | undefined)?.cause);
