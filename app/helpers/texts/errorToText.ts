/**
 * Serialises any thrown value as JSON; null if that fails. Each object is written once to break cycles, and an
 * error's name, message and stack, which JSON.stringify skips, are included.
 */
export function errorToText(error: unknown): string | null {
  const seen = new WeakSet<object>();
  const write = (_key: string, value: unknown) => {
    if (typeof value === 'bigint') return String(value);
    if (typeof value !== 'object' || value === null) return value;
    if (seen.has(value)) return '[seen above]';
    seen.add(value);
    if (!(value instanceof Error)) return value;
    return { ...value, name: value.name, message: value.message, stack: value.stack, cause: value.cause };
  };
  try {
    return JSON.stringify(error, write) ?? String(error);
  } catch {
    // A property getter threw.
    return null;
  }
}
