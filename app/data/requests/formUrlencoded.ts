/** Separators for the arrays to join into one value, keyed by the array's full property path. */
export type ConcatOptions = Record<string, { collectionConcatWith?: string } | undefined>;

/**
 * Serializes an object to a query string. Nested properties become "a.b", and array items repeat the array's
 * name. Strings are not URL-encoded, so callers must encode user input.
 */
export function serializeFormUrlencoded(data: object, concatOptions: ConcatOptions = {}): string {
  const serialize = (name: string, value: unknown): string => {
    if (typeof value === 'string') return `${name}=${value}`;
    if (Array.isArray(value)) {
      const separator = concatOptions[name]?.collectionConcatWith;
      if (separator === undefined) return value.map((item) => serialize(name, item)).join('&');
      const items = value.map((item) => (typeof item === 'string' ? item : JSON.stringify(item)));
      return `${name}=${encodeURIComponent(items.join(separator))}`;
    }
    if (typeof value === 'object' && value) return serializeProperties(value, `${name}.`);
    return `${name}=${encodeURIComponent(JSON.stringify(value))}`;
  };
  const serializeProperties = (properties: object, prefix: string) =>
    Object.entries(properties)
      .filter(([, value]) => value != null)
      .map(([name, value]) => serialize(prefix + name, value))
      .join('&');
  return serializeProperties(data, '');
}
