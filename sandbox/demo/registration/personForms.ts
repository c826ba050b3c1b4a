/** The forms of the registration pages, and the fields that they add to a person. */
import { defineField, formEntry } from '../fields.ts';
import { guid } from '../random.ts';
import type { Config } from '../templates/parts.ts';
import { bag } from '../text.ts';

/**
 * The keys tie these definitions to the form entries below, so rename both together. The answer to
 * 'outings' is also read in the visitor's registration, where it decides whether the group of
 * visits is shown.
 */
export const personFields = [
  defineField('meals', 'selectlist', bag('Your meals', 'Vos repas'), {
    values: {
      any: bag('I eat everything', 'Je mange de tout'),
      vegetarian: bag('Vegetarian', 'Végétariens'),
      glutenfree: bag('Without gluten', 'Sans gluten'),
    },
  }),
  defineField(
    'outings',
    'bool',
    bag('I would like to join a visit out of doors', 'Je souhaite participer à une visite hors les murs'),
  ),
  defineField(
    'accessNeeds',
    'multilinetext',
    bag('Can we make your visit easier?', 'Pouvons-nous faciliter votre venue ?'),
  ),
  defineField(
    'acceptsTerms',
    'bool',
    bag(
      'I agree that Rive Neuve keeps these details to organise the event',
      'J’accepte que Rive Neuve conserve ces informations pour organiser l’événement',
    ),
  ),
];

const autoTrim = true;

const names = ['firstname', 'lastname'].map((key) => formEntry(key, { autoTrim }));
const work = ['company', 'jobTitle'].map((key) => formEntry(key, { autoTrim }));
const mail = formEntry('mail', {
  autoTrim,
  remarks: bag(
    'Your badge is sent here. Other attendees never see it.',
    'Votre badge y sera envoyé. Les autres participants ne le voient pas.',
  ),
});
/**
 * One entry shared by the visitor and meals forms, so a change here shows in both.
 */
const meals = formEntry('meals', { type: 'radio' });
/**
 * Consent must be true, not merely answered: an unticked box is a valid bool but fails this rule
 * and shows the message below.
 */
const terms = formEntry('acceptsTerms', {
  requiredValue: true,
  validations: {
    requiredvalue: bag(
      'We need your agreement to register you',
      'Votre accord est nécessaire pour vous inscrire',
    ),
  },
});

const identity = { key: 'identity', display: 'columns', fields: [...names, ...work, mail] };
const stay = {
  key: 'stay',
  fields: [
    meals,
    formEntry('accessNeeds', {
      max: 300,
      placeholders: bag(
        'A wheelchair, an interpreter, childcare…',
        'Un fauteuil, un interprète, une garde d’enfant…',
      ),
    }),
    formEntry('outings'),
    terms,
  ],
};

/**
 * The id depends only on the name, so it stays the same between runs, and renaming a form gives it
 * a new one. Steps refer to forms by this id.
 */
const form = (name: string, ...groups: Config[]) => ({
  id: guid(`form:registration:${name}`),
  template: { groups },
});

/**
 * Groups and entries are shared objects: changing one in place would alter each form that uses it.
 */
export const personForms = {
  visitor: form('visitor', identity, stay),
  volunteer: form('volunteer', { key: 'volunteer', fields: [...names, mail, terms] }),
  badge: form('badge', { key: 'badge', display: 'columns', fields: [...names, ...work] }),
  meals: form('meals', { key: 'meals', fields: [meals] }),
};
