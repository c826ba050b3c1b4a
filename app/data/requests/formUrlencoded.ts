/** Lists joined into one value by a separator, by the full name of the list. */
export type ConcatOptions = Record<string, { collectionConcatWith?: string } | undefined>;

/**
 * The query text of a record: members of members are written "a.b", the items of a list under the list's name.
 * Texts go as they are, so callers encode what people typed.
 */
export function serializeFormUrlencoded(data: object, concatOptions: ConcatOptions = {}): string {
  const write = (name: string, value: unknown): string => {
    if (typeof value === 'string') return `${name}=${value}`;
    if (Array.isArray(value)) {
      const separator = concatOptions[name]?.collectionConcatWith;
      if (separator === undefined) return value.map((item) => write(name, item)).join('&');
      const items = value.map((item) => (typeof item === 'string' ? item : JSON.stringify(item)));
      return `${name}=${encodeURIComponent(items.join(separator))}`;
    }
    if (typeof value === 'object' && value) return writeMembers(value, `${name}.`);
    return `${name}=${encodeURIComponent(JSON.stringify(value))}`;
  };
  const writeMembers = (members: object, prefix: string) =>
    Object.entries(members)
      .filter(([, value]) => value != null)
      .map(([name, value]) => write(prefix + name, value))
      .join('&');
  return writeMembers(data, '');
}
