/** A new sign-in, a later time or a slower pace is wanted. */
const withoutVerdict = [401, 408, 425, 429];

/**
 * Whether the platform has said no, be it for good or for now. Any other failure, such as a lost network, says nothing
 * about what was sent: it may have been accepted.
 */
export function isRefusal(error: unknown): boolean {
  const status = Number((error as { status?: unknown } | null)?.status);
  return status >= 400 && status < 500 && !withoutVerdict.includes(status);
}
