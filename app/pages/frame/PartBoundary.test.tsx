// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { trackError } from '#app/data/endpoints/errorReports.ts';
import { bloc, content } from '#app/testing/fakeEvent.ts';
import { click, textsOf } from '#app/testing/interactions.ts';
import { renderPage } from '#app/testing/renderInApp.tsx';
import type { OpenRecord } from '#app/types/records.ts';
import { registerBloc } from '../blocRegistry.ts';
import { registerItemTemplatePart } from '../items/itemTemplateParts.ts';
import { TeaserItems } from '../items/TeaserItems.tsx';

// With the spy option the real module keeps working and its calls are recorded for the check
// below.
vi.mock('#app/data/endpoints/errorReports.ts', { spy: true });

/**
 * A record without a title passes the cast but throws here, because undefined has no toUpperCase.
 */
const readOddField = ({ title }: OpenRecord) => (title as string).toUpperCase();
/**
 * Shared by both failing blocs, so that setting it once lets their retries succeed.
 */
let isMended = false;
function failUntilMended() {
  if (!isMended) readOddField({});
  return 'rendered';
}

registerItemTemplatePart('shout', ({ data }) => readOddField(data ?? {}));
// Only the middle item lacks a title, so its neighbours show whether the failure stays within it.
registerBloc('items', {
  component: (props) => (
    <TeaserItems
      {...props}
      items={[{ id: 'a', title: 'a' }, { id: 'odd' }, { id: 'b', title: 'b' }]}
      itemtemplate={{ template: { type: 'div', fields: [{ name: 'id' }], blocs: [{ type: 'shout' }] } }}
    />
  ),
});
registerBloc('renderfails', { component: failUntilMended });
// This bloc fails while its data is prepared, before its component can render.
registerBloc('initfails', { component: () => 'initialised', datainit: () => void failUntilMended() });

it('contains a failure in the part, the item or the bloc, and reports it once with its id', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const types = ['items', 'renderfails', 'initfails'];
  await renderPage({
    blocs: types.map((type) => bloc(type, [content(`c-${type}`, type)])),
  });
  // Each item shows its id followed by the part's output, so a gives aA. The odd item loses the
  // failed part but keeps its id.
  expect(textsOf('.velmar-item')).toEqual(['aA', 'odd', 'bB']);
  // Two alerts for three failing types: a failed part leaves no message on the page, whereas a
  // failed bloc does.
  expect(textsOf('[role="alert"] .emptystate-message')).toEqual(['Unexpected error', 'Unexpected error']);
  // Both blocs fail for the same reason.
  expect(vi.mocked(trackError).mock.calls.map(([eventId, , subject]) => [eventId, subject])).toEqual([
    ['e1', 'part shout of odd'],
  ]);

  isMended = true;
  // The retries run one after the other, and each click is awaited before the next bloc is tried.
  for (const retry of document.querySelectorAll('[role="alert"] button')) await click(retry as HTMLElement);
  expect(textsOf('[role="alert"]')).toEqual([]);
  expect(document.body.textContent).toMatch(/rendered.*initialised/);
});
