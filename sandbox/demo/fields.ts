/** The field templates: which fields the records of each kind have, and the choices that some of them offer. */

import { activities, levels } from './exhibitorsTable.ts';
import { formats } from './programme.ts';
import { countries } from './speakersTable.ts';
import type { Config } from './templates/parts.ts';
import { type Bag, bag } from './text.ts';
import { networkingDomains, themes } from './themes.ts';

/**
 * Everything except `values` passes through to the finished field under its own name. An option
 * left out adds no key to the record, so absent and false stay distinct.
 */
interface FieldOptions {
  /**
   * Maps the stored value to its label in both languages. The order of the entries becomes the
   * order of the choices, except that JavaScript puts integer-like keys first.
   */
  values?: Record<string, Bag>;
  isLocalizable?: boolean;
  isMandatory?: boolean;
  /** A built-in field of the platform, not one that this organiser added. */
  isStatic?: boolean;
  applyTo?: string[];
}

/**
 * Builds one field record. `values` is split off because its shape changes on the way; the rest is
 * copied as it stands.
 */
export function defineField(
  key: string,
  type: string,
  labels: Bag,
  { values, ...options }: FieldOptions = {},
) {
  // Stays undefined without `values`, while an empty object gives an empty array, which is truthy
  // and so still ends up in the record as `valuesList: []`.
  const valuesList =
    values && Object.entries(values).map(([value, label]) => ({ key: value, labels: label }));
  // With `{ values: { fr: label } }` the result holds `valuesList: [{ key: 'fr', labels: label }]`
  // and no `values`.
  return { key, type, labels, ...(valuesList ? { valuesList } : {}), ...options };
}

/** A field's place in a form. Without a `type` of its own, it gets the editor of the field's type. */
export const formEntry = (key: string, more: Config = {}) => ({ key, type: 'field', ...more });

/**
 * Named like the option so that the definitions below can use the shorthand `{ isStatic }`.
 */
const isStatic = true;
/**
 * Shared by many fields. This is harmless because `defineField` copies its options into a new
 * object instead of keeping this one.
 */
const localized = { isLocalizable: true };
/**
 * Turns the list of themes into the key-to-label form that `values` expects, so a session's
 * `theme` holds a theme key. Of two themes with one key, the later title would win.
 */
const themeTitles = Object.fromEntries(themes.map(({ key, title }) => [key, title]));

/**
 * Field keys need to be unique within a kind, not across kinds: `mail` is static and mandatory for
 * a Person but neither for an Exhibitor. The loose record type leaves room for extras such as the
 * photo's `mimeTypes`, which `FieldOptions` does not know.
 */
export const baseFields: Record<string, Record<string, unknown>[]> = {
  Person: [
    defineField('firstname', 'text', bag('First name', 'Prénom'), { isStatic, isMandatory: true }),
    defineField('lastname', 'text', bag('Last name', 'Nom'), { isStatic, isMandatory: true }),
    defineField('mail', 'mail', bag('Email', 'E-mail'), { isStatic, isMandatory: true }),
    defineField('company', 'text', bag('Organisation', 'Organisation'), { isStatic }),
    defineField('jobTitle', 'text', bag('Job title', 'Fonction'), { isStatic }),
    {
      ...defineField('photo', 'image', bag('Photo', 'Photo'), { isStatic }),
      mimeTypes: 'image/*',
      isPublicFile: true,
    },
    defineField('country', 'selectlist', bag('Country', 'Pays'), { values: countries }),
    defineField('biography', 'multilinetext', bag('About', 'À propos'), {
      ...localized,
      applyTo: ['speaker'],
    }),
  ],
  Session: [
    defineField('title', 'text', bag('Title', 'Titre'), { ...localized, isStatic, isMandatory: true }),
    defineField('description', 'multilinetext', bag('Description', 'Description'), {
      ...localized,
      isStatic,
    }),
    defineField('format', 'selectlist', bag('Format', 'Format'), { values: formats }),
    defineField('theme', 'selectlist', bag('Theme', 'Thème'), { values: themeTitles }),
    defineField('spoken', 'selectlist', bag('Language', 'Langue'), {
      values: { fr: bag('In French', 'En français'), en: bag('In English', 'En anglais') },
    }),
    defineField('kicker', 'text', bag('Kicker', 'Surtitre'), localized),
    defineField('byline', 'text', bag('With', 'Avec')),
    defineField('picture', 'picture', bag('Picture', 'Image')),
  ],
  Exhibitor: [
    defineField('name', 'text', bag('Name', 'Nom'), { isStatic, isMandatory: true }),
    defineField('logo', 'picture', bag('Logo', 'Logo'), { isStatic }),
    defineField('tagline', 'text', bag('In a few words', 'En quelques mots'), localized),
    defineField('description', 'multilinetext', bag('Description', 'Description'), {
      ...localized,
      isStatic,
    }),
    defineField('level', 'selectlist', bag('Partnership', 'Partenariat'), { values: levels }),
    defineField('activity', 'multiselectlist', bag('Trade', 'Métier'), { values: activities }),
    defineField('stand', 'text', bag('Stand', 'Stand')),
    defineField('website', 'text', bag('Website', 'Site web')),
    defineField('mail', 'mail', bag('Email', 'E-mail')),
  ],
  EventTheme: [
    defineField('title', 'text', bag('Title', 'Titre'), { ...localized, isStatic, isMandatory: true }),
    defineField('description', 'multilinetext', bag('Description', 'Description'), {
      ...localized,
      isStatic,
    }),
    defineField('picture', 'picture', bag('Picture', 'Image')),
    defineField('colour', 'text', bag('Colour', 'Couleur')),
    defineField('networkingdomains', 'multiselectlist', bag('Subjects', 'Sujets'), {
      values: networkingDomains,
    }),
  ],
};
