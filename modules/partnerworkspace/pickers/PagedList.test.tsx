// @vitest-environment jsdom
import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, it, vi } from 'vitest';
import type { PartnerQuery } from '#app/data/endpoints/partnerFrontApi.ts';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { fill, textsOf } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { PagedList } from './PagedList.tsx';

/**
 * Turns plain ids into items. Pages hold two, so two ids make a full page and one ends the list.
 * An empty search gives undefined filters, and typing changes them, which mounts the rows anew.
 */
function List({ load }: { load(query: PartnerQuery): Promise<string[]> }) {
  const [search, setSearch] = useState('');
  return (
    <PagedList
      loadItems={async (query) => ({ data: (await load(query)).map((id) => ({ id })) })}
      filters={search ? { search } : undefined}
      pageSize={2}
      rowHeight={50}
      renderItem={({ id }) => <b>{id}</b>}
      noItems={null}
      searchterm={search}
      onSearchTermChange={setSearch}
      selectedItems={[]}
      renderSelectedItem={() => null}
    />
  );
}

/**
 * jsdom does no layout, so position and height are 0. With two items the threshold is (2 - 5) * 50
 * = -150, and each scroll event therefore counts as near the end.
 */
const scroll = () => fireEvent.scroll(document.querySelector('.items')!);

it('requests one page at a time, and stops after a short one', async () => {
  // Page 0 is full, page 1 is short, and a later index would give an empty page.
  const load = vi.fn(async ({ page }: PartnerQuery) => [['a', 'b'], ['c']][page?.index ?? 0] ?? []);
  await renderInApp(<List load={load} />);
  await screen.findByText('b');
  scroll();
  scroll();
  await screen.findByText('c');
  scroll();
  // Two calls for three scrolls: the second came while page 1 was being fetched, the third after
  // the short page.
  expect([textsOf('b'), load.mock.calls.length]).toEqual([['a', 'b', 'c'], 2]);
});

it('ignores a page that arrives after the search has changed', async () => {
  const late = withResolvers<string[]>();
  await renderInApp(
    <List
      load={async ({ page, filters }) => (filters ? ['found'] : page?.index ? late.promise : ['a', 'b'])}
    />,
  );
  await screen.findByText('b');
  scroll();
  await fill('input', 'f');
  // Resolved only after the search has changed, when the rows that asked for this page have been
  // replaced.
  late.resolve(['late']);
  await screen.findByText('found');
  expect(textsOf('b')).toEqual(['found']);
});
