// @vitest-environment jsdom
import '../teasers/module.commonteasers.ts';
import { expect, it } from 'vitest';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { textsOf } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';

// The second row shows that no favourite button appears in this setup, so the first tests the
// meeting button alone. The space that opens its label is the one between icon and text.
it.each([
  [true, [' Request a meeting']],
  [false, []],
])('where exhibitors take requests for meetings: %s, one offers %j', async (enabled, offered) => {
  await renderInApp(<ItemTemplate template={{ type: 'entityactions.exhibitor' }} data={{ id: 'x' }} />, {
    event: { configuration: { exhibitors: { attendeeToPartnerNetworking: { enabled } } } },
  });
  expect(textsOf('.entity-actions button')).toEqual(offered);
});
