type Id = string | number | null | undefined;

/** An id for a set or a map. Links, imports and the platform's services write the same id in different letter cases. */
export const idKey = <T extends Id>(id: T) => (id == null ? id : String(id).toLowerCase());

export const sameId = (one: Id, other: Id): boolean => one === other || idKey(one) === idKey(other);

export const includesId = (ids: readonly string[], id: string): boolean =>
  ids.some((other) => sameId(other, id));
