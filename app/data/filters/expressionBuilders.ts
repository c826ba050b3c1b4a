/*
 * Builds plain nested query objects in two steps: a With method on the base builder picks a
 * property, and an operator on that operand returns a new base builder holding the finished
 * filters. The callbacks given to And, Or, Not, Any and Verify each start from an empty builder,
 * and their filters are nested into the outer object. Builders are never changed after
 * construction, so a second condition chained onto a finished one replaces it; joining conditions
 * takes And or Or. Sort orders follow the same pattern: By names a key, and Asc or Desc wraps it
 * in a new builder for `order` to collect.
 */
import dayjs, { type Dayjs } from 'dayjs';
import type { OrderSpec, QueryExpression } from '#app/types/filters.ts';

/**
 * Fluent builders for server-side filters and sort orders, such as `expressionBuilder((e) =>
 * e.WithString('status').Equals('Requested'))`. Nothing is evaluated on the client.
 */

export type BuilderFunction = (base: ExpressionBuilderBase) => ExpressionBuilderBase;

/**
 * The class is declared further down, which works because this function is first called after the
 * module has been evaluated.
 */
const build = (filters: QueryExpression) => new ExpressionBuilderBase(filters);
/**
 * Runs a callback on a fresh, empty builder, so nothing from the outer chain leaks in. A callback
 * that returns its argument untouched yields {}.
 */
const filtersOf = (builder: BuilderFunction) => builder(new ExpressionBuilderBase()).filters;

/** The property that an operator applies to. A dotted name is kept as one key. */
class Operand {
  readonly operand: string;

  constructor(operand: string) {
    this.operand = operand;
  }

  /**
   * WithNumber('count').GreaterThan(3) ends here and gives { count: { $gt: 3 } }.
   */
  protected _comparison(operator: string, value: unknown): ExpressionBuilderBase {
    return build({ [this.operand]: { [operator]: value } });
  }
}

/** An operand that supports less-than and greater-than. `Value` is the argument list of its comparisons. */
abstract class OrderedOperand<Value extends unknown[]> extends Operand {
  /**
   * Turns the arguments of a comparison into the value stored under the operator. Each subclass
   * decides the form.
   */
  protected abstract _serialize(...value: Value): unknown;

  /**
   * Spreads the whole argument list, so an extra argument such as the `local` flag of a date
   * reaches _serialize without the comparison methods knowing about it.
   */
  protected _baseComparison(operator: string, value: Value): ExpressionBuilderBase {
    return this._comparison(operator, this._serialize(...value));
  }

  Equals(...value: Value) {
    return this._baseComparison('$eq', value);
  }
  NotEquals(...value: Value) {
    return this._baseComparison('$neq', value);
  }
  GreaterThan(...value: Value) {
    return this._baseComparison('$gt', value);
  }
  GreaterThanOrEqual(...value: Value) {
    return this._baseComparison('$gte', value);
  }
  LessThan(...value: Value) {
    return this._baseComparison('$lt', value);
  }
  LessThanOrEqual(...value: Value) {
    return this._baseComparison('$lte', value);
  }
}

export class ExpressionBuilderNumber extends OrderedOperand<[value: number]> {
  protected _serialize(value: number) {
    return value;
  }

  /**
   * The condition is wrapped in a $and of one entry. An empty list is kept as `$in: []` and not
   * dropped.
   */
  In(list: number[]) {
    return build({ $and: [{ [this.operand]: { $in: list } }] });
  }
}

/** Compares with another property of the same record. */
export class ExpressionBuilderProperty extends OrderedOperand<[otherName: string]> {
  /**
   * The other property becomes a key with an empty object, which sets it apart from a literal
   * text: WithProperty('end').GreaterThan('start') gives { end: { $gt: { start: {} } } }.
   */
  protected _serialize(otherName: string) {
    return { [otherName]: {} };
  }

  /**
   * Skips _serialize, which would turn null into a property name.
   */
  IsNull() {
    return this._comparison('$eq', null);
  }
  IsNotNull() {
    return this._comparison('$neq', null);
  }
}

export class ExpressionBuilderDate extends OrderedOperand<[date: Date | Dayjs, local?: boolean]> {
  /**
   * With `local` the wall-clock time is written without a zone or milliseconds; otherwise the same
   * instant is written in UTC. toISOString throws a RangeError for an invalid date.
   */
  protected _serialize(date: Date | Dayjs, local = false) {
    return local ? dayjs(date).format('YYYY-MM-DD HH:mm:ss') : date.toISOString();
  }
}

export class ExpressionBuilderString extends Operand {
  Equals(value: string) {
    return this._comparison('$eq', value);
  }
  Contains(value: string) {
    return this._comparison('$contains', value);
  }
  NotEquals(value: string) {
    return this._comparison('$neq', value);
  }
  /**
   * Covers both the empty text and null, each as a bare value without an operator.
   */
  IsUnset() {
    return build({ $or: [{ [this.operand]: '' }, { [this.operand]: null }] });
  }
  In(list: string[]) {
    return build({ $and: [{ [this.operand]: { $in: list } }] });
  }
}

export class ExpressionBuilderBool extends Operand {
  Is(value: boolean) {
    return this._comparison('$eq', value);
  }
  IsNot(value: boolean) {
    return this._comparison('$neq', value);
  }
}

export class ExpressionBuilderArray extends Operand {
  /**
   * Gives every item its own condition: Some(['x', 'y']) on tags becomes { $or: [{ tags: 'x' }, {
   * tags: 'y' }] }. An empty or missing list gives {}, which is no condition, instead of an
   * operator with an empty list.
   */
  protected _arrayOperation(operator: '$or' | '$and', items: readonly unknown[] | null | undefined) {
    return build(items?.length ? { [operator]: items.map((item) => ({ [this.operand]: item })) } : {});
  }

  ContainsItem(value: unknown) {
    return this._arrayOperation('$or', [value]);
  }
  /**
   * All keys go into one $any: { id: 5, kind: 'a' } becomes { id: { $in: [5] }, kind: { $in: ['a']
   * } } inside it.
   */
  ContainsObject(record: Record<string, unknown>) {
    const conditions = Object.entries(record).map(([key, value]) => [key, { $in: [value] }]);
    return this._arrayOperation('$or', [{ $any: Object.fromEntries(conditions) }]);
  }
  Any(builder: BuilderFunction) {
    return this._comparison('$any', filtersOf(builder));
  }
  Some(list: readonly unknown[] | null | undefined) {
    return this._arrayOperation('$or', list);
  }
  /**
   * Passes the list on as it is, even when it is empty. '$el.in' is a single key that contains a
   * dot.
   */
  All(list: readonly unknown[]) {
    return this._comparison('$all', { $el: { '$el.in': list } });
  }
  Has(value: unknown) {
    return build({ [this.operand]: value });
  }
  /**
   * Joins one condition per item with $and. Neither the order nor the number of items becomes part
   * of the query.
   */
  StrictEquals(list: readonly unknown[] | null | undefined) {
    return this._arrayOperation('$and', list);
  }
  Length(size: number) {
    return this._comparison('$size', size);
  }
}

export class ExpressionBuilderObject extends Operand {
  Verify(builder: BuilderFunction) {
    return build({ [this.operand]: filtersOf(builder) });
  }
}

type MetaKey = 'path' | 'lang';

/** A filter on a file's path, or on one language of a text. */
export class ExpressionBuilderMeta {
  readonly operand: MetaKey;
  readonly value: string;

  constructor(operand: MetaKey, value: string) {
    this.operand = operand;
    this.value = value;
  }

  Verify(builder: BuilderFunction) {
    return build({ $meta: { [this.operand]: this.value, $token: filtersOf(builder) } });
  }
}

export class ExpressionBuilderBase {
  readonly filters: QueryExpression;

  constructor(filters: QueryExpression = {}) {
    this.filters = filters;
  }

  WithArray(name: string) {
    return new ExpressionBuilderArray(name);
  }
  WithString(name: string) {
    return new ExpressionBuilderString(name);
  }
  WithNumber(name: string) {
    return new ExpressionBuilderNumber(name);
  }
  WithBool(name: string) {
    return new ExpressionBuilderBool(name);
  }
  WithProperty(name: string) {
    return new ExpressionBuilderProperty(name);
  }
  WithDate(name: string) {
    return new ExpressionBuilderDate(name);
  }
  WithObject(name: string) {
    return new ExpressionBuilderObject(name);
  }
  /**
   * The result offers only Verify, which has to be called to get back to a builder that a callback
   * can return.
   */
  Meta(key: MetaKey, value: string) {
    return new ExpressionBuilderMeta(key, value);
  }

  /**
   * Returns the builder's own object, not a copy.
   */
  AsFilter(): QueryExpression {
    return this.filters;
  }

  /**
   * A single condition is returned without the operator around it, and an empty list gives {}.
   * Only a missing list throws.
   */
  protected _combine(builders: readonly BuilderFunction[] | undefined, operator: string) {
    if (!builders) throw new Error('provide arguments!');
    const [first, ...others] = builders.map(filtersOf);
    return build(others.length > 0 ? { [operator]: [first, ...others] } : (first ?? {}));
  }

  And(builders: readonly BuilderFunction[]) {
    return this._combine(builders, '$and');
  }
  Or(builders: readonly BuilderFunction[]) {
    return this._combine(builders, '$or');
  }
  Not(builder: BuilderFunction) {
    return build({ $not: filtersOf(builder) });
  }
  /**
   * Continues from a finished filter object, in place of whatever this builder held.
   */
  FromFilter(filter: QueryExpression) {
    return build(filter);
  }
}

/** @public Other builds call it. */
export function buildExpression(): ExpressionBuilderBase {
  return new ExpressionBuilderBase();
}

export function expressionBuilder(builder?: BuilderFunction | null): QueryExpression {
  return builder ? filtersOf(builder) : {};
}

type OrderMeta = { path?: string; lang?: string };

export class OrderKeyBuilder {
  readonly key: string;
  readonly extendedMeta: OrderMeta | undefined;

  constructor(key: string, extendedMeta?: OrderMeta) {
    this.key = key;
    this.extendedMeta = extendedMeta;
  }

  /**
   * The key is kept whole, dots included. With meta, the property moves under $token next to the
   * path or lang.
   */
  protected _getOrderBy(): QueryExpression {
    const property = { [this.key]: {} };
    return this.extendedMeta ? { $meta: { ...this.extendedMeta, $token: property } } : property;
  }

  Asc() {
    return new OrderBuilderBase({ value: this._getOrderBy(), asc: true });
  }
  Desc() {
    return new OrderBuilderBase({ value: this._getOrderBy(), desc: true });
  }
}

export class OrderBuilderBase {
  readonly orders: OrderSpec | undefined;

  /**
   * `orders` stays undefined until Asc or Desc creates a new builder with a value.
   */
  constructor(orders?: OrderSpec) {
    this.orders = orders;
  }

  By(key: string, meta?: OrderMeta): OrderKeyBuilder {
    const metaKeys = Object.keys(meta ?? {});
    // Counts keys and not values, so a second key is rejected even if its value is undefined.
    if (metaKeys.length > 1) throw new Error('meta can be only on a single field!');
    if (metaKeys[0] && !['path', 'lang'].includes(metaKeys[0])) {
      throw new Error('unsupported meta type, can be: path, lang');
    }
    return new OrderKeyBuilder(key, meta);
  }
}

export function order(
  builders?: readonly ((base: OrderBuilderBase) => OrderBuilderBase)[] | null,
): OrderSpec[] {
  // A callback that returns the base untouched has no orders and adds nothing to the list; the
  // others keep their sequence.
  return (builders ?? []).flatMap((builder) => builder(new OrderBuilderBase()).orders ?? []);
}
