/** A record with only the fields that are accepted. */
export const pickFields = <T>(
  record: Readonly<Record<string, T>> | null | undefined,
  accepts: (key: string, value: T) => boolean,
): Record<string, T> =>
  Object.fromEntries(Object.entries(record ?? {}).filter(([key, value]) => accepts(key, value)));
