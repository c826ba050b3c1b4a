/**
 * The strict side of the sandbox: the least convenient platform that the app must work with. It knows nothing beyond
 * the requests and messages of the interface, and forgives nothing that the interface leaves open.
 */
import type { Context } from 'koa';
import type { Entity } from './model.ts';
import { localDateText } from './store.ts';

/** The requests whose response is only said to be JSON. */
const withoutResult = new RegExp(
  [
    'POST .*/person/front/(me/.+|favorite/.+|notification/.+)',
    'POST .*/favorite-exhibitors/front/(add|remove)/.+',
    'POST .*/contactrequest/front/(accept|decline)/.+',
    'POST .*/timeslot/front/(accept|decline).+',
    'POST .*/meeting/(front/.+|[^/]+/(accept|decline))',
    'DELETE .*/meeting/.+',
    'POST .*/survey/front/.+/answer',
    'POST .*scans/(.+/)?front/update/.+',
    'POST .*/exhibitorscantemplate',
  ]
    .map((request) => `^${request}$`)
    .join('|'),
);

const ownDate = /date$|^(lastUpdate|validFrom)$/i;
const withoutOffset = (name: string, value: unknown) =>
  ownDate.test(name) && typeof value === 'string' && /T.*Z$/.test(value)
    ? localDateText(new Date(value))
    : value;

/** The JSON of a response: its dates are in the platform's local time, without an offset. */
export const strictResponse = ({ method, path }: Context, result: unknown): string =>
  withoutResult.test(`${method} ${path}`) ? 'null' : JSON.stringify(result ?? null, withoutOffset);

/** Refuses as web servers do by default, where the interface has no code for the reason. */
export function refuseWithPage(ctx: Context, { status, message }: { status: number; message: string }): void {
  ctx.status = status;
  ctx.type = 'html';
  ctx.body = `<!doctype html><title>${status}</title><h1>${message}</h1>`;
}

/** The entities that are synced in pages; only they have a list of what was removed. */
export const withRemovals = ['eventtheme', 'speaker', 'session', 'exhibitor', 'exhibitor/account'];

/** Without merging, a save leaves only the fields that the platform sets by itself. */
export const emptied = (record: Entity, ownFields: string[]): Partial<Entity> =>
  Object.fromEntries(
    Object.keys(record).flatMap((key) => (ownFields.includes(key) ? [] : [[key, undefined]])),
  );
