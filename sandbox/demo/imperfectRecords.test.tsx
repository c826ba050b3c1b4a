// @vitest-environment node
import '#app/testing/browserInNode.ts';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { type LogAppender, logging, RuntimeAppenders } from '#app/helpers/logging.ts';
import { LogLevels } from '#app/helpers/loggingLevels.ts';
import { type DemoAppOptions, openDemoApp } from '#app/testing/demoApp.tsx';
import { loadAllModules } from '#app/testing/loadAllModules.ts';
import { spoilRecords } from '#app/testing/spoilRecords.ts';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { untidy } from '#sandbox/untidy.ts';
import { camille, ines, noe } from './people.ts';

/**
 * Opens the pages of the demo three times: as they are; over data that says the same in the untidy form of a real event,
 * which must change nothing; and over records in which one field after another is null, absent or of another type, where
 * nothing else may go missing. `SEED=7 npx vitest run --project unit imperfect` changes other fields.
 */
const seed = process.env.SEED ?? 'records with holes';

// Else each visit would show other people first.
vi.mock('#app/lists/shuffle.ts', () => ({ shuffle: (records: unknown) => records }));

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox({ pages: 'none' });
  await loadAllModules();
}, 120_000);
afterAll(() => sandbox.close());

/** What was logged as an error while the current page was open. */
const errors: string[] = [];
const appender: LogAppender = {
  log: (_logger, message, level, args) => {
    if (level !== LogLevels.error) return;
    const failure = [args].flat().find((arg) => arg instanceof Error);
    errors.push(`${message} ${failure?.stack?.split('\n').slice(0, 4).join('') ?? ''}`);
  },
};
RuntimeAppenders.Errors = appender;
logging.level = 'error';
logging.addAppender('Errors');

const uuid = /[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}/g;
/** Kinds of page that an earlier user has visited. */
const visited = new Map<string, number>();
const visitsOf = (path: string) => (/\/(session|attendee|exhibitor|eventtheme)\//.test(path) ? 2 : 1);

/** The ids of the records that the page lists. */
const itemsOf = (page: Element) =>
  [...page.querySelectorAll('[id^="item-"]')].map(({ id }) => id.slice('item-'.length));

/** Loaders, and what is still on its way in or out. */
const passing = '.loader, .latecontent, [class*="-enter"], [class*="-exit"]';
const hasArrived = (page: Element) => page.querySelector(passing) === null;

/** The page's markup, one line for each element, without what differs from one visit to the next. */
const markupOf = (page: Element): string[] =>
  page.innerHTML
    .replace(uuid, 'id')
    .replace(/_r_\w+_/g, 'id')
    .replace(/ data-opening=""|<script type="application\/ld\+json">.*?<\/script>/g, '')
    // The digits of a countdown.
    .replace(/(<p id="\w+-\d+")[^>]*/g, '$1')
    .split(/(?=<[^/])/);

interface Visit {
  items: string[];
  markup: string[];
}

/** Visits the pages that links lead to. */
async function visitAll(options: DemoAppOptions, entrances: string[]): Promise<Map<string, Visit>> {
  const app = await openDemoApp(sandbox, options);
  const paths = new Set(entrances);
  const visits = new Map<string, Visit>();
  for (const path of paths) {
    const page = await app.visit(path);
    await vi.waitUntil(() => hasArrived(page), { timeout: 30_000 }).catch(() => {});
    visits.set(path, { items: itemsOf(page), markup: markupOf(page) });
    for (const link of document.querySelectorAll('a[href^="/"]:not([target], [download])')) {
      const to = (link.getAttribute('href') ?? '').replace(/^\/(en|fr)(?=\/|$)/, '').replace(/[?#].*/, '');
      const kind = `${options.event} ${to.replace(uuid, ':id')}`;
      const count = visited.get(kind) ?? 0;
      if (!to || paths.has(to) || count >= visitsOf(to)) continue;
      visited.set(kind, count + 1);
      paths.add(to);
    }
  }
  app.close();
  return visits;
}

/** What reads otherwise when the platform's responses are untidy. */
async function findChanges(options: DemoAppOptions, visits: Map<string, Visit>): Promise<string[]> {
  const onResponse = (path: string, json: unknown) => untidy(path, json, seed);
  const app = await openDemoApp(sandbox, { ...options, onResponse });
  const changes: string[] = [];
  for (const [path, { markup }] of visits) {
    const page = await app.visit(path);
    const findChange = () => {
      const now = markupOf(page);
      const line =
        Math.max(markup.length, now.length) &&
        [...markup, ''].findIndex((text, index) => text !== (now[index] ?? ''));
      return line < 0 ? undefined : `${path} has ${now[line]} in place of ${markup[line]}`;
    };
    await vi.waitUntil(() => !findChange(), { timeout: 5000 }).catch(() => {});
    changes.push(...errors.splice(0).map((error) => `${path}: ${error}`), ...[findChange() ?? []].flat());
  }
  app.close();
  return changes;
}

const oddText = /.{0,30}(\bnull\b|undefined|NaN|Invalid Date|\[object Object\]).{0,30}/;

async function findProblems(options: DemoAppOptions, visits: Map<string, Visit>): Promise<string[]> {
  const spoilt = new Set<string>();
  const onResponse = (path: string, json: unknown) =>
    spoilRecords(`${seed} ${options.personId}`, path, json, spoilt);
  const app = await openDemoApp(sandbox, { ...options, onResponse });
  const problems: string[] = [];
  for (const [path, { items }] of visits) {
    const page = await app.visit(path);
    // A page of a list is filled up with what follows, and an entity's own field may name its items.
    const mayMiss = items.filter((id) => spoilt.has(id)).length;
    const isSpoilt = spoilt.has(path.match(uuid)?.[0] ?? '');
    const findMissing = () => {
      const shown = new Set(itemsOf(page));
      const isFull = isSpoilt || shown.size + mayMiss >= items.length;
      return isFull ? [] : items.filter((id) => !shown.has(id) && !spoilt.has(id));
    };
    // The user's own data may still be on its way.
    await vi.waitUntil(() => findMissing().length === 0, { timeout: 5000 }).catch(() => {});
    const missing = findMissing();
    const text = oddText.exec(page.textContent ?? '')?.[0];
    problems.push(
      ...errors.splice(0).map((error) => `${path}: ${error}`),
      ...(text ? [`${path} shows "${text}"`] : []),
      ...(missing.length ? [`${path} lacks ${missing}`] : []),
    );
  }
  app.close();
  return problems;
}

it.each([
  ['a visitor', 'rive-neuve', undefined, ['/']],
  ['an attendee', 'rive-neuve', camille, ['/', '/me']],
  ['a speaker', 'rive-neuve', ines, ['/', '/me']],
  ['an exhibitor', 'rive-neuve', noe, ['/', '/me']],
  ['a guest of the private event', 'night-council', camille, ['/']],
])(
  'costs %s no more than the odd field',
  async (_who, event, personId, entrances) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const options = { event, personId };
    const visits = await visitAll(options, entrances);
    errors.length = 0;
    expect(await findChanges(options, visits)).toEqual([]);
    expect(await findProblems(options, visits)).toEqual([]);
  },
  600_000,
);
