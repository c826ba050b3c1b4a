/*
 * Plays successive calls of one `createOnce` function whose first send fails. Each row gives that
 * failure, the answers of the look-ups in order, the outcome of each call and the number of sends.
 */
import { expect, it, vi } from 'vitest';
import { createOnce } from './createOnce.ts';

const lost = () => Promise.reject(new TypeError('Failed to fetch'));
const status = (code: number) => () => Promise.reject(new Response(null, { status: code }));
const sent = async () => 'sent';
const nothing = async () => undefined;
const found = async () => 'found';

it.each([
  ['that the server refuses', status(400), [], ['failed', 'sent'], 2],
  ['whose response is lost', lost, [found], ['found'], 1],
  ['that a gateway has given up', status(504), [found], ['found'], 1],
  ['that did not arrive', lost, [nothing, nothing], ['failed', 'sent'], 2],
  ['whose response and look-up are lost', lost, [lost, found], ['failed', 'found'], 1],
])('creates a record once after an attempt %s', async (_case, first, lookUps, outcomes, sends) => {
  const create = createOnce();
  const send = vi.fn<() => Promise<string>>(sent).mockImplementationOnce(first);
  const find = vi.fn<() => Promise<string | undefined>>();
  for (const lookUp of lookUps) find.mockImplementationOnce(lookUp);
  for (const outcome of outcomes) expect(await create(send, find).catch(() => 'failed')).toBe(outcome);
  // The look-ups must be used up exactly: a record that did not arrive is looked up after the loss
  // and again before the second send.
  expect([send.mock.calls.length, find.mock.calls.length]).toEqual([sends, lookUps.length]);
});
