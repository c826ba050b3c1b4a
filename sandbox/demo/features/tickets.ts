/** The ticket shop: passes, a workshop, a bundle, three discount codes and the forms of an order. */

import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField, formEntry } from '../fields.ts';
import { guid } from '../random.ts';
import { stepLabels } from '../registration/steps.ts';
import { bloc, type Config, content, menuEntry, page } from '../templates/parts.ts';
import { type Bag, bag, same } from '../text.ts';

/**
 * Sets up the ticket shop: products, discount codes, order fields, three forms and the page that
 * runs the purchase, all returned by `main`. The forms are linked to the purchase step by id, and
 * the bundle to its contents in the same way. The helper below fills in the category and currency
 * shared by the products, then spreads `more` last, so a product can override a default: the team
 * pack turns `Ticket` into `Bundle`. The two numbers it takes are the price, then the VAT rate.
 */
const ticket = (key: string, name: Bag, description: Bag, price: number, vat: number, more: Config = {}) => ({
  id: guid(`product:${key}`),
  category: 'Ticket',
  currency: 'EUR',
  name,
  description,
  price,
  vat,
  ...more,
});

function products({ calendar }: DemoEvent) {
  // Held in a constant, like the workshop, because the team pack needs its id and name. Here 9 is
  // the price and 5.5 the VAT rate.
  const dayPass = ticket(
    'day',
    bag('Day pass', 'Pass journée'),
    bag(
      'A river tour and lunch, on the day of your choice.',
      'Une balade sur le fleuve et le déjeuner, le jour de votre choix.',
    ),
    9,
    5.5,
  );
  const workshop = ticket(
    'workshop',
    bag('Carpentry workshop', 'Atelier charpente'),
    bag(
      'A day at the bench with reclaimed timber. Tools and lunch are provided.',
      'Une journée à l’établi autour du bois de réemploi. Outils et déjeuner fournis.',
    ),
    120,
    20,
    { stock: 12, quantityMax: 2 },
  );
  // The team pack costs 115, against 2 × 9 + 120 = 138 for its contents bought one by one. That
  // price is written by hand, so a change to the day pass or the workshop does not carry over to
  // it. The launch price and the team pack both stop being available at a time set relative to the
  // event's calendar.
  return [
    dayPass,
    workshop,
    ticket(
      'visitor',
      bag('Exhibition pass', 'Pass exposition'),
      bag(
        'Entry alone, for someone who comes with you.',
        'L’entrée seule, pour quelqu’un qui vous accompagne.',
      ),
      0,
      20,
    ),
    ticket(
      'early',
      bag('Three-day pass, launch price', 'Pass trois jours, prix de lancement'),
      bag(
        'A river tour and lunch every day, and a seat at the long table.',
        'Une balade et le déjeuner chaque jour, et une place à la grande tablée.',
      ),
      20,
      20,
      { stock: 85, availabilityEndDate: calendar.at(1, '23:59') },
    ),
    ticket(
      'team',
      bag('Team pack', 'Pack équipe'),
      bag(
        'Two day passes and a seat at the carpentry workshop.',
        'Deux pass journée et une place à l’atelier charpente.',
      ),
      115,
      20,
      {
        category: 'Bundle',
        stock: 40,
        availabilityEndDate: calendar.at(2, '12:00'),
        bundleItems: [
          { quantity: 2, childProduct: { id: dayPass.id, name: dayPass.name } },
          { quantity: 1, childProduct: { id: workshop.id, name: workshop.name } },
        ],
      },
    ),
  ];
}

/**
 * The id is derived from the code, so two entries with the same code would share an id. `HALF` is
 * also quoted in the shop's description below, in both languages, and must be renamed there too.
 */
const discountCodes = [
  { code: 'HALF', percent: 50 },
  { code: 'GUEST', percent: 100 },
  { code: 'OLD', percent: 20, isExpired: true },
].map((discount) => ({ id: guid(`discount:${discount.code}`), ...discount }));

const isMandatory = true;
/**
 * These names are repeated as keys in `orderForm`. The postcode is text rather than a number,
 * which keeps a leading zero: 01000 would otherwise become 1000. The payment choice is the one
 * field that is not mandatory.
 */
const orderFields = [
  defineField('address', 'text', bag('Address', 'Adresse'), { isMandatory }),
  defineField('postcode', 'text', bag('Postcode', 'Code postal'), { isMandatory }),
  defineField('city', 'text', bag('Town', 'Ville'), { isMandatory }),
  defineField('paymentProvider', 'selectlist', bag('If you pay online', 'Si vous payez en ligne'), {
    values: { ogone: bag('Bank card', 'Carte bancaire'), paypal: same('PayPal') },
  }),
];

/**
 * Builds a form with a single group. `fields` comes after the spread, so titles and descriptions
 * can be added through `group` but the list of fields cannot be replaced that way. Each entry is
 * trimmed, which keeps a stray space out of an address, for instance.
 */
const form = (name: string, keys: string[], group: Config = {}) => ({
  id: guid(`form:${name}`),
  template: {
    groups: [{ key: name, ...group, fields: keys.map((key) => formEntry(key, { autoTrim: true })) }],
  },
});

const buyerForm = form('buyer', ['firstname', 'lastname', 'mail', 'company'], {
  titles: bag('Buyer', 'Acheteur'),
  descriptions: bag('The receipt goes to this address.', 'Le reçu est envoyé à cette adresse.'),
});
/**
 * Lists all four fields of `orderFields`; a field added there appears in the form once its key is
 * added here.
 */
const orderForm = form('order', ['address', 'postcode', 'city', 'paymentProvider'], {
  titles: bag('Billing details', 'Facturation'),
});
/**
 * Without a third argument the group has no title or description. Unlike the buyer, a ticket
 * holder is not asked for a company.
 */
const holderForm = form('holder', ['firstname', 'lastname', 'mail']);

/** The organiser's wording of the sub-steps, over the built-in one. */
const wording: Record<string, Bag> = {
  'step1.pretitle': bag('Ticket shop', 'Billetterie'),
  'step1.title': bag('Choose your tickets', 'Choisissez vos billets'),
  'step1.description': bag(
    'Entry is free once you have registered. Tickets are for the river tours and the meals. To try a discount, enter the code HALF.',
    'L’entrée est gratuite, sur inscription. Les billets sont pour les balades sur le fleuve et les repas. Pour essayer une réduction, saisissez le code HALF.',
  ),
  'step1.next': bag('Continue', 'Continuer'),
  'step2.sticker': bag('Your details', 'Coordonnées'),
  'step2.pretitle': bag('Your order', 'Votre commande'),
  'step2.title': bag('Your details', 'Vos coordonnées'),
  'step2.next': bag('Continue', 'Continuer'),
  'step3.sticker': bag('Attendees', 'Participants'),
  'step3.title': bag('Who is coming?', 'Qui vient ?'),
  'step3.description': bag(
    'Each ticket is personal and needs its own email address.',
    'Chaque billet est nominatif et demande sa propre adresse e-mail.',
  ),
  'step3.next': bag('Continue', 'Continuer'),
};
/**
 * Adds the common prefix that keeps the table above short: `step1.next` becomes
 * `registration.personpurchase.step1.next`. The middle part repeats the type of the step in
 * `shop`.
 */
const labels = stepLabels(
  Object.fromEntries(
    Object.entries(wording).map(([key, text]) => [`registration.personpurchase.${key}`, text]),
  ),
);

/**
 * The three templates are given by id, so the forms must also be among the `entityformtemplate`
 * records returned below. Tickets are sorted by ascending name, hence the order of the array in
 * `products` does not decide how they are listed.
 */
const shop = content('tickets-shop', 'multistepregistration', {
  entity: 'Person',
  options: { showQuota: 1, showEndDate: 1, skipOrderTemplate: 1 },
  ticketSort: [{ by: 'name', desc: false }],
  steps: [
    {
      type: 'personpurchase',
      labels,
      properties: {
        orderTemplate: orderForm.id,
        buyerTemplate: buyerForm.id,
        attendeeTemplate: holderForm.id,
        display: {
          columns: ['description', 'quantity', 'price-with-vat'],
          summary: { columns: ['quantity', 'price-taxfree', 'vat', 'price'] },
        },
      },
    },
  ],
});

const title = bag('Tickets', 'Billetterie');

export const feature: DemoFeature = {
  // `tickets` is both the key of the page and the target of the menu entry, and the two must
  // agree. The fields are registered under `Order`, while the buyer and holder forms use names
  // that are not defined among them.
  main: (event) => ({
    registrationPages: { tickets: page(title, [bloc('tickets', [shop], { themePreset: 'whitebloc' })]) },
    menuEntries: { takingPart: [[10, menuEntry(title, 'ticket', { registration: 'tickets' })]] },
    configuration: { registration: { paymentModes: { onBilling: true, online: true } } },
    fields: { Order: orderFields },
    entities: {
      product: products(event),
      discountcode: discountCodes,
      entityformtemplate: [buyerForm, orderForm, holderForm],
    },
  }),
};
