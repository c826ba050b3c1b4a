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

/** The arguments of an entity query; an option that isn't set gives none. Texts go as they are. */
export function entityQueryArgsFromOptions(options: EntityQueryOptions): string {
  return write([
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
  return write([...expandArguments(options), ['nocache', options.nocache]]);
}

function expandArguments({ expands = [] }: EntityQueryOptions): Argument[] {
  return expands.map((name) => ['expand', name]);
}

function write(args: Argument[]): string {
  return args
    .filter(([, value]) => value)
    .map(([name, value]) => `${name}=${value}`)
    .join('&');
}
