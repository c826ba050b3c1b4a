import { getExpressionPredicate } from '#app/data/filters/filterExpressions.ts';
import { withZoneOffset } from '#app/helpers/eventTime.ts';
import { getPropertyValue, setPropertyValue } from '#app/helpers/utils.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { EventDetail, OpenRecord, Timeslot } from '#app/types/records.ts';
import type { I18nResource, Label } from '#app/types/texts.ts';

/** Builds a page's structured data (JSON-LD) from the organiser's microdata template. */

export interface MicrodataTemplate {
  groups?: MicrodataGroup[];
}

export interface MicrodataGroup {
  showIf?: FilterExpression[];
  injectUrl?: 'current' | 'event';
  items?: MicrodataItem[];
}

/** One property of the output. Its value comes from the first of the sources below that is set. */
export interface MicrodataItem {
  /** A dotted path. */
  target: string;
  /** Fills an object for each element of the list at `field`. */
  childsMapping?: MicrodataGroup[];
  /** A list of objects, one for each template. */
  childitems?: MicrodataTemplate[];
  val?: Label;
  /** A path into the data context, or several whose values are joined. */
  field?: string | string[];
}

type Texts = Pick<I18nResource, 'translateBag'>;

/** Search engines expect dates with a UTC offset. */
function withOffsets<T extends { startDate?: string; endDate?: string }>(
  record: T,
  { timeZone }: EventDetail,
): T {
  return {
    ...record,
    startDate: record.startDate && withZoneOffset(record.startDate, timeZone),
    endDate: record.endDate && withZoneOffset(record.endDate, timeZone),
  };
}

/** Returns the page's microdata as JSON, or undefined if its template is empty. */
export function getMicrodata(
  texts: Texts,
  event: EventDetail,
  template: MicrodataTemplate,
  entity: OpenRecord | null | undefined,
): string | undefined {
  if (!template.groups) return undefined;
  const [timeslot] = (entity?.timeslots ?? []) as Timeslot[];
  const output = {};
  applyMicrodata(event, texts, output, template, {
    event: withOffsets(event, event),
    entity,
    timeslot: timeslot && withOffsets(timeslot, event),
  });
  return JSON.stringify(output);
}

export function applyMicrodata(
  event: EventDetail,
  texts: Texts,
  output: OpenRecord,
  template: MicrodataTemplate,
  context: OpenRecord,
): void {
  for (const { showIf, injectUrl, items } of template.groups ?? []) {
    if (showIf && !getExpressionPredicate(showIf)(context)) continue;
    if (injectUrl) output.url = injectUrl === 'current' ? window.location.href : eventUrl(event);
    for (const item of items ?? []) {
      const value = getValue(event, texts, item, context);
      if (value !== undefined) setPropertyValue(output, item.target, value);
    }
  }
}

function eventUrl({ tinyUrl, eventHttpAliases }: EventDetail): string {
  const aliases = eventHttpAliases as
    | { httpHost?: string; acceptHttps?: boolean; tinyUrl?: boolean }
    | null
    | undefined;
  if (!aliases) return `${window.location.origin}/${tinyUrl}`;
  const host = `${aliases.acceptHttps ? 'https' : 'http'}://${aliases.httpHost}`;
  // With `tinyUrl` set, the host is dedicated to this event.
  return aliases.tinyUrl ? host : `${host}/${tinyUrl}`;
}

function getValue(event: EventDetail, texts: Texts, item: MicrodataItem, context: OpenRecord): unknown {
  const { childsMapping, childitems, val, field } = item;
  const fill = (template: MicrodataTemplate, data: OpenRecord) => {
    const output: OpenRecord = {};
    applyMicrodata(event, texts, output, template, data);
    return output;
  };
  if (childsMapping) {
    const list = typeof field === 'string' && getPropertyValue(context, field);
    if (!Array.isArray(list) || list.length === 0) return undefined;
    return list
      .map((entity) => fill({ groups: childsMapping }, { ...context, entity, parentcontext: context }))
      .filter((output) => Object.keys(output).length > 0);
  }
  if (childitems) return childitems.map((template) => fill(template, context));

  const textAt = (path: string) => {
    const value = getPropertyValue(context, path);
    return typeof value === 'string' || typeof value === 'object' ? texts.translateBag(value as Label) : '';
  };
  const text = val
    ? texts.translateBag(val)
    : Array.isArray(field)
      ? field.map(textAt).join(' ')
      : field && textAt(field);
  return text || undefined;
}
