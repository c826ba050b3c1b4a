/** The discount codes of Noé's stand, with paid and unpaid orders. */
import type { DemoEvent, DemoFeature } from '../../feature.ts';
import { guid } from '../../random.ts';
import { content, titled } from '../../templates/parts.ts';
import { showcaseExhibitorId, workspacePage } from '../../templates/workspace.ts';
import { bag } from '../../text.ts';

/** Each order lists its ticket holders by their position among the attendees. The first is the buyer. */
const codes = [
  {
    code: 'POUTRE-CLIENTS',
    quota: 20,
    orders: [
      { holders: [20, 21, 22], orderStatus: 'PaymentValidated' },
      { holders: [23], orderStatus: 'WaitingForPayment' },
    ],
  },
  { code: 'POUTRE-ECOLES', quota: null, orders: [{ holders: [24, 25], orderStatus: 'PaymentValidated' }] },
  { code: 'POUTRE-PRESSE', quota: 5, orders: [] },
];

/**
 * Turns the table of codes into full records by replacing attendee positions with personal
 * details. The highest position used is 25, so the event needs at least 26 attendees; beyond the
 * end of the list, personAt would throw while destructuring.
 */
function codeRecords({ attendees }: DemoEvent) {
  // Attendance follows from the position: 20 and 22 have attended, 21 and 23 have not. The default
  // of 0 satisfies the type of holders[0], and would make the first attendee the buyer of an order
  // without holders.
  const personAt = (position = 0) => {
    const { firstname, lastname, company, mail } = attendees[position]!;
    return {
      firstName: firstname,
      lastName: lastname,
      company,
      email: mail,
      hasAttended: position % 2 === 0,
    };
  };
  // The used count covers unpaid orders as well: POUTRE-CLIENTS has 3 + 1 = 4 of 20. An order id
  // contains the joined positions, such as 20,21,22. An order item id contains the position alone,
  // so a holder may appear in one order only.
  return codes.map(({ code, quota, orders }) => ({
    id: guid(`discountcode:${code}`),
    exhibitorId: showcaseExhibitorId,
    code,
    quota,
    used: orders.flatMap(({ holders }) => holders).length,
    orders: orders.map(({ holders, orderStatus }) => ({
      orderId: guid(`order:${code}:${holders}`),
      orderStatus,
      buyer: personAt(holders[0]),
      invitations: holders.map((holder) => ({
        orderItemId: guid(`orderitem:${holder}`),
        person: personAt(holder),
      })),
    })),
  }));
}

const title = bag('Discount codes', 'Codes de réduction');
const description = bag('Your codes, and who has used them.', 'Vos codes, et qui les a utilisés.');
const codesPage = workspacePage('partnerdiscountcodes', title, [
  content('discountcodes', 'partnerdiscountcodes', {}, titled(title, { description })),
]);

/**
 * The page and the records are both given to the main event, the page as a constant and the
 * records computed from its attendees.
 */
export const feature: DemoFeature = {
  main: (event) => ({ workspace: [codesPage], entities: { partnerdiscountcode: codeRecords(event) } }),
};
