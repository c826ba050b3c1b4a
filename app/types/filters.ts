/** One condition on a record, or a combination of conditions; lists hold when all their entries hold. */
export interface FilterExpression {
  name?: string;
  op?: string;
  val?: unknown;
  and?: FilterExpression[];
  or?: FilterExpression[];
  not?: FilterExpression | FilterExpression[];
  any?: FilterExpression | FilterExpression[];
}

export type Predicate<T = unknown> = (value: T) => boolean;
