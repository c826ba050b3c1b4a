/** Stand-ins for the two payment providers: a page that offers each outcome, then the redirect back to the app. */
import { text } from 'node:stream/consumers';
import type { Middleware } from 'koa';
import { type Bag, bag, escapeXml } from '../../demo/text.ts';
import { ApiError, type FeatureRoutes } from '../../routes.ts';
import type { PlatformStore } from '../../store.ts';
import { findOrder, type Order } from './orderDesk.ts';

/**
 * One way for the payment to end, shown as one button. The two results are independent:
 * paymentStatus is saved on the order, query goes to the browser, and they may disagree, as for
 * refusedLater.
 */
interface Outcome {
  label: Bag;
  /** What a validation of the order will report. */
  paymentStatus: string;
  /** Added to the return URL. */
  query: Record<string, string>;
}

/**
 * The position of an outcome in the list is its identity, because the button sends the index and
 * servePayment looks it up again.
 */
interface Provider {
  title: Bag;
  /**
   * What the provider writes about the order. servePayment stores it and also adds it to the
   * return URL, and validateOrder later compares the two.
   */
  references(order: Order): Record<string, string>;
  outcomes: Outcome[];
}

const pay = bag('Pay', 'Payer');
const cancel = bag('Cancel the payment', 'Annuler le paiement');
/**
 * The return URL looks like that of a success, but validateOrder then reports PaymentRefused.
 */
const refusedLater = bag('Pay, but fail the validation', 'Payer, mais échouer à la validation');

/**
 * The keys are request paths and must match the URL that createOrder builds from the provider's
 * name. The undefined in the type makes servePayment handle other paths.
 */
const providers: Record<string, Provider | undefined> = {
  '/payment/ogone': {
    title: bag('Payment by card', 'Paiement par carte'),
    references: ({ id, buyerinfos }) => ({
      orderid: id,
      CN: `${buyerinfos?.firstname} ${buyerinfos?.lastname}`,
    }),
    outcomes: [
      { label: pay, paymentStatus: 'PaymentValidated', query: { action: 'accepted' } },
      { label: refusedLater, paymentStatus: 'PaymentRefused', query: { action: 'accepted' } },
      {
        label: bag('Decline the card', 'Refuser la carte'),
        paymentStatus: 'PaymentRefused',
        query: { action: 'declined' },
      },
      { label: cancel, paymentStatus: 'canceled', query: { action: 'canceled' } },
      {
        label: bag('Back to the shop', 'Retour à la boutique'),
        paymentStatus: 'canceled',
        query: { action: 'back' },
      },
    ],
  },
  '/payment/paypal': {
    title: bag('Payment from a wallet', 'Paiement par portefeuille'),
    // This is the token that createOrder made, so the return URL carries the same value that the
    // payment form had to prove.
    references: ({ id, token }) => ({ guidorderid: id, token }),
    outcomes: [
      { label: pay, paymentStatus: 'PaymentValidated', query: { action: 'payerapproved' } },
      { label: refusedLater, paymentStatus: 'PaymentRefused', query: { action: 'payerapproved' } },
      { label: cancel, paymentStatus: 'canceled', query: { action: 'payerapproved', cancel: 'true' } },
    ],
  },
};

const notice = bag(
  'This is the sandbox: no card is needed and no money moves. Choose how the payment ends.',
  'Ceci est le bac à sable : aucune carte n’est demandée, rien n’est débité. Choisissez l’issue du paiement.',
);

/**
 * The filled look belongs to the first button, so the outcome listed first in a provider stands
 * out; in both lists that is "Pay".
 */
const style = `
body { margin: 0; padding: 8vh 16px; background: #eef1f5; color: #1a1d23; font: 16px/1.5 system-ui, sans-serif; }
main { max-width: 24rem; margin: auto; padding: 28px; border-radius: 16px; background: #fff; text-align: center; }
h1 { margin: 0; font-size: 1.25rem; }
p { margin: 8px 0; color: #59616e; }
.amount { color: inherit; font-size: 2.5rem; font-weight: 800; }
form { display: grid; gap: 8px; margin-top: 24px; }
button { padding: 12px; border: 1px solid #c4cad3; border-radius: 10px; background: none; font: inherit; cursor: pointer; }
button:first-of-type { border-color: #17406d; background: #17406d; color: #fff; font-weight: 700; }`;

/**
 * The form has no action, so the browser posts it back to the same path. The second post holds the
 * first one's fields plus the chosen outcome.
 */
function pageOf(
  { title, outcomes }: Provider,
  order: Order,
  posted: URLSearchParams,
  lang: keyof Bag,
): string {
  // 1250 cents in EUR reads €12.50 in English. The currency style throws without a currency, so an
  // order shown here must have one.
  const amount = (order.cents / 100).toLocaleString(lang, { style: 'currency', currency: order.currency });
  // The posted fields are repeated so that the next post passes the same order and token check.
  // They come from the request and are escaped before they enter the HTML.
  const fields = [...posted].map(
    ([name, value]) => `<input type="hidden" name="${escapeXml(name)}" value="${escapeXml(value)}">`,
  );
  const buttons = outcomes.map(
    ({ label }, index) => `<button name="outcome" value="${index}">${label[lang]}</button>`,
  );
  return `<!doctype html><html lang="${lang}"><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><link rel="icon" href="data:,">
<title>${title[lang]}</title><style>${style}</style>
<main><h1>${title[lang]}</h1><p>${order.id}</p><p class="amount">${amount}</p><p>${notice[lang]}</p>
<form method="post">${fields.join('')}${buttons.join('')}</form></main></html>`;
}

/**
 * Answers two posts on one path. The app's first post has no outcome and gets the page; the post
 * from that page has one, which is recorded before the buyer is sent back to the app.
 */
const servePayment =
  (platform: PlatformStore): Middleware =>
  async (ctx, next) => {
    const provider = providers[ctx.path];
    if (!provider || ctx.method !== 'POST') return next();
    // The request stream can be read just once, so it is touched after the test above. Requests
    // for other routes reach next() with their body unread.
    const posted = new URLSearchParams(await text(ctx.req));
    const event = platform.event(posted.get('eventid') ?? '');
    const order = findOrder(event, posted.get('orderid'));
    if (!event || !order || order.token !== posted.get('token'))
      throw new ApiError(400, 'The payment form is not that of an order.');

    // A relative baseReturnUrl is resolved against this server's origin; an absolute one keeps its
    // own host.
    const returnUrl = new URL(order.baseReturnUrl ?? '', ctx.URL.origin);
    // Without an outcome the index is -1, which no array has, so the result is undefined and the
    // page is shown. An index past the end or text that is no number ends the same way.
    const outcome = provider.outcomes[Number(posted.get('outcome') ?? -1)];
    if (!outcome) {
      ctx.type = 'html';
      ctx.body = pageOf(provider, order, posted, returnUrl.pathname.includes('/fr/') ? 'fr' : 'en');
      return;
    }
    const references = provider.references(order);
    // An order that is paid or billed keeps its state, though the buyer is still redirected. The
    // status stays "pending" here; validateOrder is what turns it into "paid".
    if (order.status === 'pending')
      event.put('order', { id: order.id, paymentStatus: outcome.paymentStatus, references });
    const added = { ...outcome.query, ...references, eventid: event.detail.id };
    // set() replaces a parameter of the same name and leaves the rest of the return URL's query as
    // it was.
    for (const [key, value] of Object.entries(added)) returnUrl.searchParams.set(key, value);
    // Koa's redirect() falls back to 302 unless a redirect status is already set, so this comes
    // first. A 303 makes the browser follow the POST with a GET.
    ctx.status = 303;
    ctx.redirect(returnUrl.href);
  };

export const routes: FeatureRoutes = { servers: { payment: servePayment } };
