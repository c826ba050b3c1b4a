/** The form in which people edit their profile, on the profile page and in the networking wizard. */
import type { DemoFeature } from '../feature.ts';
import { defineField, formEntry } from '../fields.ts';
import { camille } from '../people.ts';
import { guid } from '../random.ts';
import { bag } from '../text.ts';

/**
 * Defines extra fields for Person, a form template that arranges them together with basic ones
 * such as firstname, and sample answers for one person. The form refers to a field by its key
 * alone, so names in fields, in groups and in the sample answers must agree. The template id is
 * exported so that other modules can point to this same form.
 */
export const profileFormId = guid('form:profile');

/**
 * These say what is held, while groups says how it is asked: sector is a selectlist shown as
 * radio, and spokenLanguages a multiselectlist shown as tags. The keys of values are what a person
 * stores, as in 'public' or ['fr', 'en'], so renaming one leaves stored answers without a label.
 */
const fields = [
  defineField('pitch', 'multilinetext', bag('What are you working on?', 'Sur quoi travaillez-vous ?')),
  defineField('sector', 'selectlist', bag('Sector', 'Secteur'), {
    values: {
      public: bag('Public sector', 'Secteur public'),
      private: bag('Company or practice', 'Entreprise ou agence'),
      civic: bag('Association or research', 'Association ou recherche'),
    },
  }),
  defineField('spokenLanguages', 'multiselectlist', bag('Languages spoken', 'Langues parlées'), {
    values: {
      fr: bag('French', 'Français'),
      en: bag('English', 'Anglais'),
      nl: bag('Dutch', 'Néerlandais'),
      de: bag('German', 'Allemand'),
      es: bag('Spanish', 'Espagnol'),
    },
  }),
  defineField('website', 'text', bag('Website', 'Site web')),
  defineField('linkedin', 'text', bag('LinkedIn profile', 'Profil LinkedIn')),
  defineField(
    'hostsVisits',
    'bool',
    bag('I can show visitors around a project', 'Je peux faire visiter un projet'),
  ),
  defineField('visitCity', 'text', bag('In which town?', 'Dans quelle ville ?')),
];

/**
 * Named so that entries can write the shorthand { autoTrim }.
 */
const autoTrim = true;

/**
 * The visitCity entry has a condition on entity.hostsVisits being true. It names that field inside
 * a string, so the compiler will not notice if hostsVisits is renamed.
 */
const groups = [
  {
    key: 'identity',
    titles: bag('About you', 'À propos de vous'),
    display: 'columns',
    fields: [
      ...['firstname', 'lastname', 'company', 'jobTitle'].map((key) => formEntry(key, { autoTrim })),
      formEntry('country', { valuesListSort: 'az' }),
      formEntry('photo'),
    ],
  },
  {
    key: 'work',
    titles: bag('Your work', 'Votre activité'),
    fields: [
      formEntry('pitch', { max: 280 }),
      formEntry('sector', { type: 'radio' }),
      formEntry('spokenLanguages', { type: 'tags' }),
      formEntry('hostsVisits'),
      formEntry('visitCity', { autoTrim, showIf: [{ name: 'entity.hostsVisits', op: 'eq', val: true }] }),
    ],
  },
  {
    key: 'links',
    titles: bag('Where to find you', 'Où vous retrouver'),
    display: 'columns',
    fields: [
      formEntry('website', { type: 'website', placeholders: bag('Website', 'Site web') }),
      formEntry('linkedin', { type: 'linkedin', placeholders: bag('LinkedIn profile', 'Profil LinkedIn') }),
    ],
  },
];

/**
 * The person entry carries the id from the people module and three answers; the other fields of
 * this form are not set here.
 */
export const feature: DemoFeature = {
  both: () => ({
    fields: { Person: fields },
    entities: {
      entityformtemplate: [{ id: profileFormId, template: { groups } }],
      person: [
        {
          id: camille,
          pitch: 'Je rouvre une rivière sous une cour d’école, et je cherche un escalier de seconde main.',
          sector: 'public',
          spokenLanguages: ['fr', 'en'],
        },
      ],
    },
  }),
};
