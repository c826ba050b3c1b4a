/*
 * Tests whose values the tickets of an order carry, seen from two sides: the holders in the
 * request and what a ticket's form opens with. The shared templates make the two forms overlap
 * only in part, so that each field shows a different rule. Most cases build a basket line, let the
 * buyer or a ticket change, and read the first holder. The last test covers the request's computed
 * values and its billing details.
 */
import { describe, expect, it } from 'vitest';
import type { OpenRecord } from '#app/types/records.ts';
import type { PurchaseData } from '../purchaseSettings.ts';
import { withHolder } from './basketLines.ts';
import { orderRequest, orderToPlace } from './orderRequest.ts';
import { holderOnForm } from './ticketHolders.ts';

const keys = ['firstname', 'mail', 'company', 'diet', 'guide', 'town'];
const entries = (...names: string[]) => [{ fields: names.map((key) => ({ key, type: 'field' })) }];
const eq = (name: string, val: unknown) => [{ and: [{ name, op: 'eq', val }] }];

/**
 * The buyer's form alone asks for `company`, the tickets' form alone for `diet` and `guide`. Both
 * ask for `town`, but a ticket does so only once `guide` is "yes", which also turns the computed
 * `badge` from "day" to "guide".
 */
const templates: PurchaseData = {
  persontemplate: { fields: keys.map((key) => ({ key, type: 'text' })) },
  buyerformtemplate: {
    groups: entries('firstname', 'mail', 'company', 'town'),
    computedProperties: [{ set: [{ name: 'kind', val: 'buyer' }] }],
  },
  attendeeformtemplate: {
    groups: [
      ...entries('firstname', 'mail', 'diet', 'guide'),
      { fields: [{ key: 'town', type: 'field', showIf: eq('entity.guide', 'yes') }] },
    ],
    computedProperties: [
      { set: [{ name: 'badge', val: 'day' }] },
      { when: [{ name: 'guide', op: 'eq', val: 'yes' }], set: [{ name: 'badge', val: 'guide' }] },
    ],
  },
};
/**
 * Neither form knows `utm_source`. It stands for values that the buyer has without having been
 * asked.
 */
const buyer = { firstname: 'Ada', mail: 'ada@x.test', company: 'Acme', town: 'Nantes', utm_source: 'news' };
const day = { product: { id: 'day' }, qty: 2, computed: [], data: [] };

/** The holders in the request, once some of the tickets were edited. */
function holders(data: PurchaseData, ...edited: (OpenRecord | undefined)[]) {
  // Only edited tickets have reported computed values; for the others the request has to compute
  // them afresh. The line has no `buyer` either, so edited tickets count as entered by hand and do
  // not follow the buyer.
  const computed = edited.map((ticket) => ticket && { badge: 'day' });
  const basket = [{ ...day, data: edited, computed }];
  return orderRequest({ ...templates, ...data, basket }, '').items[0]?.infos;
}

describe('the first ticket', () => {
  const untouched = { badge: 'day' };

  it('is the buyer’s, and follows their corrections until it is edited', () => {
    expect(holders({ buyer })).toEqual([{ ...buyer, badge: 'day' }, untouched]);
    expect(holders({ buyer: { ...buyer, mail: 'ada@y.test' } })?.[0]).toMatchObject({ mail: 'ada@y.test' });
    const edited = { firstname: 'Ada', mail: 'own@x.test' };
    expect(holders({ buyer: { ...buyer, mail: 'ada@y.test' } }, edited)?.[0]).toMatchObject(edited);
  });

  it.each<[string, OpenRecord, OpenRecord, OpenRecord]>([
    ['an address follows an answer', { diet: 'vegan' }, { mail: 'ada@y.test' }, { mail: 'ada@y.test' }],
    ['but not a correction of it', { mail: 'own@x.test' }, { mail: 'ada@y.test' }, { mail: 'own@x.test' }],
    ['a name follows that correction', { mail: 'own@x.test' }, { firstname: 'Ida' }, { firstname: 'Ida' }],
    ['an emptied field stays empty', { mail: null }, { mail: 'ada@y.test' }, { mail: null }],
    ['a new answer follows', { mail: 'ada@x.test' }, { diet: 'vegan' }, { diet: 'vegan' }],
    ['but not to somebody else', { firstname: 'Bo' }, { diet: 'vegan' }, { diet: undefined }],
    ['a question appears with its answer', { diet: 'vegan' }, { guide: 'yes' }, { town: 'Nantes' }],
    ['what is computed follows', { diet: 'vegan' }, { guide: 'yes' }, { badge: 'guide' }],
  ])('follows each field until that one is edited: %s', (_case, edited, corrected, expected) => {
    const data = { ...templates, buyer, basket: [day] };
    const values = { ...holderOnForm(data, day, 0), ...edited };
    // The buyer as of this edit goes along, because later changes are recognised by comparing the
    // ticket with that earlier state.
    const basket = withHolder([day], 'day', 0, values, { badge: 'day' }, buyer);
    const later = { ...data, basket, buyer: { ...buyer, ...corrected } };
    const [holder] = orderRequest(later, '').items[0]?.infos ?? [];
    // The default lets a row expect `diet: undefined`, which would not match a holder that lacks
    // the key.
    expect({ diet: undefined, ...holder }).toMatchObject(expected);
    // The form's values do not include computed ones, so `badge` is checked in the request only.
    const { badge: _computed, ...shown } = expected;
    expect({ diet: undefined, ...holderOnForm(later, basket[0]!, 0) }).toMatchObject(shown);
  });

  it('opens with what its form asks of the buyer', () => {
    const open = (data: PurchaseData, index = 0) => holderOnForm({ ...templates, ...data }, day, index);
    // The basket has to be in the data, since the buyer's ticket is found by the first ordered
    // line.
    const basket = [day];
    // `company` is missing because the ticket does not ask for it, and `town` because its
    // condition is not met.
    expect(open({ buyer, basket })).toEqual({ firstname: 'Ada', mail: 'ada@x.test' });
    expect(open({ buyer: { ...buyer, guide: 'yes' }, basket })).toMatchObject({ town: 'Nantes' });
    expect(open({ buyer, basket }, 1)).toBeUndefined();
  });

  it.each([
    ['somebody else', { firstname: 'Bo', mail: 'bo@x.test' }, {}],
    ['a colleague with the buyer’s address', { firstname: 'Bo', mail: 'ada@x.test' }, {}],
    [
      'the buyer, with a diet',
      { firstname: 'Ada', mail: 'ada@x.test', diet: 'vegan' },
      { company: 'Acme', utm_source: 'news' },
    ],
  ])('carries what only the buyer’s form asks for if it is for the buyer: %s', (_for, ticket, more) => {
    // Name and address must both match, so a shared address alone adds nothing. `town` is not
    // added for the buyer either, as the tickets' form has that question itself.
    expect(holders({ buyer }, ticket)?.[0]).toEqual({ ...ticket, ...more, badge: 'day' });
  });
});

it('knows the buyer by their address where only the tickets ask for names', () => {
  const ticket = { firstname: 'Ada', mail: 'ada@x.test' };
  // The buyer has no `firstname` to compare, so that key is passed over and `mail` decides.
  expect(holders({ buyer: { mail: 'ada@x.test', company: 'Acme' } }, ticket)?.[0]).toMatchObject({
    company: 'Acme',
  });
});

it('sends what untouched forms compute, and no billing details with a free order that may go without', () => {
  const order = { town: 'Nantes' };
  const request = orderRequest({ ...templates, order, paymentMode: 'free' }, '');
  expect(request).toMatchObject({ buyerinfos: { kind: 'buyer' }, order });
  // It takes both the free mode and the option to drop the billing details; the next two cases
  // each lack one of them.
  expect(orderToPlace(request, { skipOrderTemplate: 1 }).order).toEqual({});
  expect(orderToPlace(request, {}).order).toEqual(order);
  expect(orderToPlace({ ...request, paymentMode: 'online' }, { skipOrderTemplate: 1 }).order).toEqual(order);
});
