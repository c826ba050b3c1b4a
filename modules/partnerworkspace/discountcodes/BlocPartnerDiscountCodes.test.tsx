// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { click, textsOf } from '#app/testing/interactions.ts';
import { renderWorkspaceBloc } from '../testing/renderWorkspace.tsx';
import type { DiscountCodeOrder } from './discountCodes.ts';

const ada = { firstName: 'Ada', lastName: 'Byron', company: 'R&D', email: 'ada@a.test', hasAttended: true };
const bo = { firstName: 'Bo', lastName: 'Lind' };
/**
 * Both orders below use the same guests, so only the order status can explain a difference in what
 * is shown.
 */
const invitations = [
  { orderItemId: 'i1', person: ada },
  { orderItemId: 'i2', person: bo },
];

it('fills each code with its orders as they arrive, and names the guests of paid orders only', async () => {
  // Holds back the orders of the first code, so that one code can be seen loading while the other
  // has finished.
  const late = withResolvers<DiscountCodeOrder[]>();
  const responses: Record<string, unknown> = {
    discountcodes: [
      { id: 'c1', code: 'VIP', used: 3, quota: 10 },
      { id: 'c2', code: 'PRESS', used: 0, quota: 0 },
    ],
    'c1/invitations': late.promise,
    'c2/invitations': [],
  };
  await renderWorkspaceBloc('partnerdiscountcodes', {
    // Responses are looked up by the part of the path that follows the exhibitor's front prefix.
    api: ({ path }) => responses[path.split('/x1/front/')[1] ?? ''],
  });
  // A quota of 10 is shown next to the usage, while a quota of 0 leaves the usage alone.
  await click(await screen.findByRole('button', { name: /VIP ?3 \/ 10$/ }));
  await click(screen.getByRole('button', { name: /PRESS ?0$/ }));
  await screen.findByText('Discount code not used.');
  // Both codes are open, but only the first is still waiting.
  expect(document.querySelectorAll('.visible .loader')).toHaveLength(1);

  late.resolve([
    {
      orderId: 'o1',
      buyer: ada,
      orderStatus: 'PaymentValidated',
      invitations: [null as never, ...invitations],
    },
    { orderId: 'o2', buyer: bo, orderStatus: 'Created', invitations },
  ]);
  await screen.findByText('Pending payment');
  // Each guest is found once although both orders contain them, because the second order is not
  // paid. Bo has neither company nor email, so no brackets follow the name.
  expect(textsOf('.invitations li:has(.attended)')).toEqual(['Ada Byron (R&D, ada@a.test)']);
  expect(textsOf('.invitations li:has(.notattended)')).toEqual(['Bo Lind']);
});
