/*
 * Mounts the registration bloc against an in-memory order desk and drives it as a buyer would, by
 * typing and clicking. A test calls `openShop` first; the other helpers then search the global
 * document and act on what is mounted there. Requests of the bloc pass through the `network`
 * option as a `Call`, and the desk processes one only when `serve` runs. The helpers that act on
 * the page await `settle`, so a test can read the outcome right after them.
 */
import '../module.registration.ts';
import { act, fireEvent } from '@testing-library/react';
import { renderBloc } from '#app/testing/renderInApp.tsx';
import { routes } from '#sandbox/api/orders/orders.ts';
import type { EventData } from '#sandbox/model.ts';
import type { ApiCall } from '#sandbox/routes.ts';
import { createEventStore } from '#sandbox/store.ts';
import type { RegistrationBlocProperties } from '../registrationTypes.ts';

/** The purchase in front of the sandbox's order desk, with the network between them in the test's hands. */

export interface Call {
  /**
   * The path after the event id, without its query.
   */
  route: string;
  body: Record<string, unknown>;
  /** Has the desk process the request, and returns its response. */
  serve(): unknown;
}

/**
 * `more` is spread last so that it can replace a default, as the pack does with its category.
 */
const ticket = (id: string, price: number, vat: number, more = {}) => ({
  id,
  name: { en: id },
  category: 'Ticket',
  currency: 'EUR',
  price,
  vat,
  ...more,
});

/**
 * Prices are without VAT. By `unitPrice`, 'day' costs 11 × 1.055 = 11.605, a half cent that rounds
 * up to 11.61.
 */
const entities = {
  product: [
    ticket('day', 11, 5.5),
    ticket('visitor', 0, 20),
    ticket('workshop', 120, 20, { stock: 3 }),
    ticket('pack', 41.67, 20, {
      category: 'Bundle',
      bundleItems: [{ quantity: 2, childProduct: { id: 'day' } }],
    }),
  ],
  discountcode: [
    { id: '1', code: 'HALF', percent: 50 },
    { id: '2', code: 'GUEST', percent: 100 },
    { id: '3', code: 'OLD', isExpired: true },
  ],
};

const fields = ['mail', 'company', 'city'].map((key) => ({ key, type: 'text', labels: { en: key } }));
const formOf = (key: string, isMandatory: boolean, ...others: string[]) => ({
  template: {
    groups: [
      { fields: [{ key, type: 'field', isMandatory }, ...others.map((key) => ({ key, type: 'field' }))] },
    ],
  },
});
const formsOf = (needsBilling: boolean): Record<string, unknown> => ({
  buyer: formOf('mail', true, 'company'),
  order: formOf('city', needsBilling),
  holder: formOf('mail', false),
});

/**
 * The template names are the keys of `formsOf`, where `serve` looks up the third part of a route.
 */
export const purchaseStep = {
  type: 'personpurchase',
  properties: { buyerTemplate: 'buyer', orderTemplate: 'order', attendeeTemplate: 'holder' },
} as const;

export interface ShopOptions {
  properties?: RegistrationBlocProperties;
  search?: string;
  /** Whether the order form has a mandatory field. */
  needsBilling?: boolean;
  /** Returns the response to a request. */
  network?(call: Call): unknown;
}

export async function openShop({
  properties,
  search = '',
  needsBilling = true,
  network = (call) => call.serve(),
}: ShopOptions = {}) {
  // Each shopper has a tab of their own.
  sessionStorage.clear();
  // Shared by the desk and the bloc, so that both know the same payment modes.
  const configuration = { registration: { paymentModes: { onBilling: true, online: true } } };
  const desk = createEventStore({
    detail: { id: 'e1', configuration },
    entities,
    templates: [],
  } as unknown as EventData);
  const forms = formsOf(needsBilling);
  const calls: Call[] = [];
  const app = await renderBloc('multistepregistration', {
    user: null,
    path: `/demo/registration/tickets${search}`,
    event: { id: 'e1', configuration, endDate: undefined },
    properties: { entity: 'Person', options: { skipOrderTemplate: 1 }, steps: [purchaseStep], ...properties },
    api({ method, path, body: json }) {
      const [, route = ''] = /e1\/([^?]*)/.exec(path) ?? [];
      const [, , name = ''] = route.split('/');
      const body = JSON.parse(String(json ?? '{}'));
      // The route table holds a placeholder for the code, so 'checkdiscount/HALF' is looked up as
      // 'checkdiscount/:code'. The real code reaches the handler through `params`.
      const handle = routes.event?.[`${method} ${route.replace(/(checkdiscount\/).*/, '$1:code')}`];
      const params = { code: route.split('/').at(-1) };
      function serve() {
        // Requests without a handler are answered as template requests: the list of fields, or a
        // form by its name.
        if (!handle) return route.startsWith('fieldstemplate') ? { fields } : forms[name];
        return handle({
          event: desk,
          body,
          fields: body,
          params,
          origin: 'https://pay.test',
        } as unknown as ApiCall);
      }
      // Recorded before the network answers, so `sent` also counts requests that are held back or
      // fail.
      calls.push({ route, body, serve });
      return network({ route, body, serve });
    },
  });
  await settle();
  return { ...app, desk, sent: (route: string) => calls.filter((call) => call.route === route) };
}

/** Lets the responses that are ready arrive, and those to the requests that they cause. */
export async function settle(): Promise<void> {
  // One turn may deliver a response whose rendering sends the next request, hence three. A longer
  // chain needs another call.
  for (let turn = 0; turn < 3; turn++) await act(() => new Promise((resolve) => setImmediate(resolve)));
}

export const find = <E extends HTMLElement>(selector: string) =>
  document.querySelector<E>(`.personpurchase ${selector}`);

/** Does nothing when the element is not on screen. */
export async function press(selector: string): Promise<void> {
  const element = find(selector);
  if (element) fireEvent.click(element);
  await settle();
}

export async function type(selector: string, value: string): Promise<void> {
  // Like `press`, this passes silently over a missing element, so a test must assert what it
  // expects to see.
  const element = find(selector);
  if (!element) return;
  fireEvent.change(element, { target: { value } });
  fireEvent.blur(element);
  await settle();
}

export async function enterCode(code: string): Promise<void> {
  await type('.discountcodes input', code);
  await press('.discountcodes [type=submit]');
}

/**
 * Each selector takes the first input of its form, the mail and the city. When the billing form is
 * skipped, the second call does nothing.
 */
export async function fillDetails(): Promise<void> {
  await type('.buyerform input', 'ada@example.org');
  await type('.orderform input', 'Nantes');
}

export const next = () => press('.allownext');
export const back = () => press('.purchasefooter .lightbtn');
export const currentStep = () => find('[aria-current=step] .sticker')?.textContent;
export const shownTotal = () => find('.basketsummary .allprice')?.textContent;
