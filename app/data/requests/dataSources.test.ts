/*
 * Checks what the two kinds of data source send and return, without a network. A recording manager
 * takes the place of the real one, answers from a prepared list and keeps each path and body for
 * comparison. The first group covers the source bound to an event, the second covers paging, the
 * query format, deletion and the translation of expands into selects.
 */
import { describe, expect, it } from 'vitest';
import type { EventRequestManager } from '#app/types/requests.ts';
import { getFrontDataSource } from './frontDataSource.ts';
import { getFrontEntityDataSource, getSelectsFromExpands } from './frontEntityDataSource.ts';

/** Records the POST requests and returns the given responses in order. */
function recorder(...responses: unknown[]) {
  const posts: { path: string; body: unknown }[] = [];
  const post = async (path: string, body?: string) => {
    // Bodies are parsed again so that the tests compare objects, not JSON text. A call without a
    // body is recorded as undefined.
    posts.push({ path, body: body && JSON.parse(body) });
    return responses.shift();
  };
  // One function serves under both names, because the first kind of source calls `postEventJson`
  // and the second `postJson`. The other methods are absent, hence the cast through `unknown`.
  const manager = { eventId: 'E', postEventJson: post, postJson: post };
  return { posts, manager: manager as unknown as EventRequestManager };
}

describe('a data source of an event', () => {
  const added = { name: 'b', op: 'eq', val: 2 };
  it('posts its query with the relations to expand', async () => {
    const { posts, manager } = recorder();
    const source = getFrontDataSource(manager, 'session');
    // Without a query the body is the JSON text `null`, and the path keeps its bare `?`.
    await source.query();
    await source.query({ expression: { and: [added] } }, ['a', 'b']);
    expect(posts).toEqual([
      { path: 'session/front/query?', body: null },
      { path: 'session/front/query?expand=a&expand=b', body: { expression: { and: [added] } } },
    ]);
  });

  it('adds its own condition to every query and leaves the caller’s query alone', async () => {
    const { posts, manager } = recorder();
    const source = getFrontDataSource(manager, 'session', { queryOptions: { expression: added } });
    const own = { name: 'a', op: 'eq', val: 1 };
    // The same object is sent twice on purpose: if the source added its condition to the caller's
    // array, the second body would contain `added` twice.
    const query = { expression: { and: [own] } };
    await source.query(query);
    await source.query(query);
    await source.query();
    expect(posts.map(({ body }) => body)).toEqual([
      { expression: { and: [own, added] } },
      { expression: { and: [own, added] } },
      { expression: { and: [added] } },
    ]);
  });
});

describe('an entity data source', () => {
  const records = (count: number) => ({ data: Array.from({ length: count }, (_none, id) => ({ id })) });

  // A page is full at 300 records. After two full pages only a third, empty one shows the end,
  // whereas 299 records end the loop at once.
  it.each([
    [[300, 300, 0], 600],
    [[300, 299], 599],
  ])('fetches the next page while pages are full: %j', async (sizes, total) => {
    const { posts, manager } = recorder(...sizes.map(records));
    const source = getFrontEntityDataSource(manager, 'person/contact/request');
    const { data } = await source.query({ where: { state: 'published' } });
    expect(data).toHaveLength(total);
    expect(posts).toEqual(
      sizes.map((_size, index) => ({
        path: 'E/person/contact/request/query',
        body: { filters: { state: 'published' }, selects: null, page: { index, size: 300 } },
      })),
    );
  });

  it('requests a single page in the server’s query format', async () => {
    // The given page size leads to one request, although the 50 records fill the page. `desc` is
    // undefined in the order and so disappears from the JSON.
    const { posts, manager } = recorder(records(50));
    await getFrontEntityDataSource(manager, 'website').query(
      {
        expression: { name: 'tags', op: 'some', val: [] },
        order: [{ by: 'event.startDate' }],
        page: { index: 2, size: 50 },
        totalCount: true,
      },
      ['person'],
    );
    expect(posts).toEqual([
      {
        path: 'E/website/query?totalCount=true',
        body: {
          filters: null,
          selects: { person: true },
          orders: [{ value: { event: { startDate: {} } } }],
          page: { index: 2, size: 50 },
        },
      },
    ]);
  });

  it('deletes one record at a time', async () => {
    const { posts, manager } = recorder();
    const source = getFrontEntityDataSource(manager, 'website');
    await expect(source.delete(['a', 'b'])).rejects.toEqual({ message: 'not implemented ' });
    await source.delete(['a']);
    // Only the second call is recorded: the rejected one must not delete anything.
    expect(posts).toEqual([{ path: 'E/website/delete/a', body: undefined }]);
  });

  // The order of expands matters. `person` after `person.company` finds an object and adds `$all`;
  // `person` before it is only `true`, which the nested object then replaces. A `true` in the
  // given selects is replaced in the same way.
  it.each([
    [['person.company', 'person', 'sessions'], {}, { person: { company: true, $all: true }, sessions: true }],
    [['person', 'person.company'], {}, { person: { company: true } }],
    [['a.b'], { a: true } as const, { a: { b: true } }],
    [[], {}, null],
  ])('selects %j', (expands, selects, expected) => {
    expect(getSelectsFromExpands(expands, selects)).toEqual(expected);
  });
});
