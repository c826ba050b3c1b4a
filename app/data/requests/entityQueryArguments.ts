/**
 * Turns query options into `name=value` pairs joined by `&`, without a leading `?`. Both exported
 * functions collect pairs and leave the omission of unset values to one shared helper.
 */
export interface EntityQueryOptions {
  offset?: number;
  pageSize?: number;
  fromDate?: Date;
  status?: string;
  expands?: readonly string[];
  sortColumn?: string;
  roomGatheringType?: string | number;
  target?: string;
  searchString?: string;
  sortOrder?: string;
  localized?: string | boolean;
  nocache?: boolean;
}

type Argument = [name: string, value: unknown];

/** Builds the query string of an entity query. Unset options are omitted, and values are not URL-encoded. */
export function entityQueryArgsFromOptions(options: EntityQueryOptions): string {
  return joinArguments([
    ['page', options.offset],
    ['pageSize', options.pageSize],
    ['dateTimeOffsetFrom', options.fromDate?.toISOString()],
    ['filter_status', options.status],
    ...expandArguments(options),
    ['sortColumn', options.sortColumn],
    ['gatheringType', options.roomGatheringType],
    ['target', options.target],
    ['searchString', options.searchString],
    ['sortOrder', options.sortOrder],
    ['localized', options.localized],
    ['nocache', options.nocache],
  ]);
}

export function entityQueryExpandsArgsFromOptions(options: EntityQueryOptions): string {
  return joinArguments([...expandArguments(options), ['nocache', options.nocache]]);
}

/**
 * Gives one pair for each relation, so `['a', 'b']` ends up as `expand=a&expand=b`.
 */
function expandArguments({ expands = [] }: EntityQueryOptions): Argument[] {
  return expands.map((name) => ['expand', name]);
}

function joinArguments(args: Argument[]): string {
  // Drops every falsy value, not only undefined: `offset: 0`, `localized: false` and empty strings
  // are omitted too. An offset of 0 with a page size of 20 gives just `pageSize=20`.
  return args
    .filter(([, value]) => value)
    .map(([name, value]) => `${name}=${value}`)
    .join('&');
}
