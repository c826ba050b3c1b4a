/**
 * The JSON text of an error, or of whatever was thrown; null when it has none. Every object is written once, so
 * that cycles end; an error's name, message and stack, which JSON leaves out, are written too.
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
    // A member that fails when it is read.
    return null;
  }
}
