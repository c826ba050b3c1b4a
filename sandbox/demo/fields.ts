/** The field templates: which fields the records of each kind have, and the choices that some of them offer. */
import type { EntityFields } from '../model.ts';
import { activities, levels } from './exhibitorsTable.ts';
import { formats } from './programme.ts';
import { countries } from './speakersTable.ts';
import { type Bag, bag } from './text.ts';
import { networkingDomains, themes } from './themes.ts';

interface FieldOptions {
  values?: Record<string, Bag>;
  isLocalizable?: boolean;
  isMandatory?: boolean;
  /** A property of every platform event, not one that this organiser added. */
  isStatic?: boolean;
  applyTo?: string[];
}

function field(key: string, type: string, labels: Bag, { values, ...options }: FieldOptions = {}) {
  const valuesList =
    values && Object.entries(values).map(([value, label]) => ({ key: value, labels: label }));
  return { key, type, labels, ...(valuesList ? { valuesList } : {}), ...options };
}

const isStatic = true;
const localized = { isLocalizable: true };
const themeTitles = Object.fromEntries(themes.map(({ key, title }) => [key, title]));

export const fieldTemplates: Record<string, EntityFields> = {
  Person: {
    fields: [
      field('firstname', 'text', bag('First name', 'Prénom'), { isStatic, isMandatory: true }),
      field('lastname', 'text', bag('Last name', 'Nom'), { isStatic, isMandatory: true }),
      field('mail', 'mail', bag('E-mail', 'E-mail'), { isStatic, isMandatory: true }),
      field('company', 'text', bag('Organisation', 'Organisation'), { isStatic }),
      field('jobTitle', 'text', bag('Job title', 'Fonction'), { isStatic }),
      field('photo', 'picture', bag('Photo', 'Photo'), { isStatic }),
      field('country', 'selectlist', bag('Country', 'Pays'), { values: countries }),
      field('biography', 'multilinetext', bag('About', 'À propos'), { ...localized, applyTo: ['speaker'] }),
    ],
  },
  Session: {
    fields: [
      field('title', 'text', bag('Title', 'Titre'), { ...localized, isStatic, isMandatory: true }),
      field('description', 'multilinetext', bag('Description', 'Description'), { ...localized, isStatic }),
      field('format', 'selectlist', bag('Format', 'Format'), { values: formats }),
      field('theme', 'selectlist', bag('Theme', 'Thème'), { values: themeTitles }),
      field('spoken', 'selectlist', bag('Language', 'Langue'), {
        values: { fr: bag('In French', 'En français'), en: bag('In English', 'En anglais') },
      }),
      field('kicker', 'text', bag('Kicker', 'Surtitre'), localized),
      field('byline', 'text', bag('With', 'Avec')),
      field('picture', 'picture', bag('Picture', 'Image')),
    ],
  },
  Exhibitor: {
    fields: [
      field('name', 'text', bag('Name', 'Nom'), { isStatic, isMandatory: true }),
      field('logo', 'picture', bag('Logo', 'Logo'), { isStatic }),
      field('tagline', 'text', bag('In a few words', 'En quelques mots'), localized),
      field('description', 'multilinetext', bag('Description', 'Description'), { ...localized, isStatic }),
      field('level', 'selectlist', bag('Partnership', 'Partenariat'), { values: levels }),
      field('activity', 'multiselectlist', bag('Trade', 'Métier'), { values: activities }),
      field('stand', 'text', bag('Stand', 'Stand')),
      field('website', 'text', bag('Website', 'Site web')),
      field('mail', 'mail', bag('E-mail', 'E-mail')),
    ],
  },
  EventTheme: {
    fields: [
      field('title', 'text', bag('Title', 'Titre'), { ...localized, isStatic, isMandatory: true }),
      field('description', 'multilinetext', bag('Description', 'Description'), { ...localized, isStatic }),
      field('picture', 'picture', bag('Picture', 'Image')),
      field('colour', 'text', bag('Colour', 'Couleur')),
      field('networkingdomains', 'multiselectlist', bag('Subjects', 'Sujets'), { values: networkingDomains }),
    ],
  },
  ExhibitorScan: {
    fields: [
      field('interest', 'selectlist', bag('Interest', 'Intérêt'), {
        values: {
          curious: bag('Just looking', 'Par curiosité'),
          project: bag('Has a project', 'A un projet'),
          order: bag('Wants to order', 'Souhaite commander'),
        },
      }),
      field('notes', 'multilinetext', bag('Notes', 'Notes')),
    ],
  },
  MeetingFeedback: {
    fields: [
      field('useful', 'selectlist', bag('Was it useful?', 'Était-ce utile ?'), {
        values: { yes: bag('Yes', 'Oui'), partly: bag('Partly', 'En partie'), no: bag('No', 'Non') },
      }),
      field('comment', 'multilinetext', bag('Comment', 'Commentaire')),
    ],
  },
  EventMessage: {
    fields: [
      field('text', 'multilinetext', bag('Message', 'Message'), { isStatic, isMandatory: true }),
      field('picture', 'picture', bag('Picture', 'Image'), { isStatic }),
    ],
  },
};
