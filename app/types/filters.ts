/** One condition on a record, or a combination of conditions; lists hold when all their entries hold. */
export interface FilterExpression {
  name?: string;
  op?: string;
  /** A value, or {name} for another property of the same record. */
  val?: unknown;
  /** Only for the server: the languages to search in. */
  lng?: string[];
  /** Only for the server: marks an `or` over the values of the list at `name`. */
  selected_values?: unknown;
  and?: FilterExpression[];
  or?: FilterExpression[];
  not?: FilterExpression | FilterExpression[];
  any?: FilterExpression | FilterExpression[];
}

export type Predicate<T = unknown> = (value: T) => boolean;

/** The server's own filter form: property names with values, and operators that begin with "$". */
export interface QueryExpression {
  [key: string]: unknown;
}

/** One sort key of a server query; earlier keys take precedence. */
export interface OrderSpec {
  value: QueryExpression;
  asc?: boolean;
  desc?: boolean;
}
