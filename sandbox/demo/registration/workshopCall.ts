/** The call for workshops: a registration whose form of three pages uses every field editor. */
import { defineField, formEntry } from '../fields.ts';
import { guid } from '../random.ts';
import { bag } from '../text.ts';
import { networkingDomains, themes } from '../themes.ts';
import { registrationPage, stepLabels } from './steps.ts';

/**
 * A key here is used twice: workshopFields declares a text field under it, and the first page
 * hands it to formEntry both as the field and as the editor type. The labels likewise serve as the
 * field's name and as the placeholder. A network added here therefore appears in both places, in
 * this order, and its key has to name an editor type too.
 */
const networks = {
  instagram: bag('Instagram account', 'Compte Instagram'),
  facebook: bag('Facebook page', 'Page Facebook'),
  twitter: bag('Twitter account', 'Compte Twitter'),
  youtube: bag('YouTube channel', 'Chaîne YouTube'),
  github: bag('GitHub account', 'Compte GitHub'),
};

/** Beside those that every person has. */
export const workshopFields = [
  { ...defineField('postcode', 'regex', bag('Postcode', 'Code postal')), value: '^\\d{4,5}$' },
  defineField('portrait', 'picture', bag('Link to a portrait', 'Lien vers un portrait')),
  defineField(
    'returning',
    'nullablebool',
    bag('Have you been with us before?', 'Nous avez-vous déjà rendu visite ?'),
  ),
  defineField(
    'lastVisit',
    'number',
    bag('How was your last visit?', 'Comment était votre dernière visite ?'),
  ),
  ...Object.entries(networks).map(([key, labels]) => defineField(key, 'text', labels)),

  defineField('title', 'text', bag('Title', 'Titre'), {
    isLocalizable: true,
    isMandatory: true,
  }),
  defineField('summary', 'multilinetext', bag('Summary', 'Résumé')),
  defineField('audience', 'selectlist', bag('Audience', 'Public'), {
    values: {
      everyone: bag('<b>Everyone</b>, from the age of 12', '<b>Tout public</b>, dès 12 ans'),
      families: bag('<b>Families</b> with young children', '<b>Familles</b> avec de jeunes enfants'),
      professionals: bag('<b>Professionals</b>', '<b>Professionnels</b>'),
    },
  }),
  defineField('themes', 'multiselectlist', bag('Themes', 'Thèmes'), {
    values: Object.fromEntries(themes.map(({ key, title }) => [key, title])),
  }),
  defineField('subjects', 'multiselectlist', bag('Subjects', 'Sujets'), { values: networkingDomains }),
  defineField('equipment', 'multiselectlist', bag('Equipment needed', 'Matériel nécessaire'), {
    values: {
      projector: bag('Projector', 'Vidéoprojecteur'),
      workbenches: bag('Workbenches', 'Établis'),
      water: bag('Running water', 'Point d’eau'),
    },
  }),
  defineField('seats', 'number', bag('Seats', 'Places')),
  defineField('room', 'text', bag('Room', 'Salle')),

  defineField('day', 'date', bag('Preferred day', 'Jour souhaité')),
  defineField('start', 'date', bag('Preferred time', 'Heure souhaitée')),
  defineField('delivery', 'date', bag('Delivery of your equipment', 'Livraison de votre matériel')),
  defineField('handout', 'file', bag('Handout', 'Support de l’atelier')),
  { ...defineField('poster', 'image', bag('Poster', 'Affiche')), mimeTypes: 'image/*' },
  defineField('consent', 'bool', bag('I accept the hosts’ charter', 'J’accepte la charte des intervenants')),
];

/**
 * The first page. Entries such as firstname, mail and website have no definition in
 * workshopFields, since they are among the fields that a person has anyway. lastVisit depends on
 * returning, and its rule asks for true, because a nullablebool can also be false or unanswered.
 * It is declared as a number but edited as a rating: a type given to formEntry changes the editor
 * and leaves the definition alone.
 */
const host = {
  key: 'host',
  titles: bag('About you', 'Faisons connaissance'),
  descriptions: bag(
    'We reply to every proposal within a week.',
    'Nous répondons à chaque proposition sous huit jours.',
  ),
  fields: [
    formEntry('firstname', { autoTrim: true, min: 2 }),
    formEntry('lastname', { autoTrim: true }),
    formEntry('mail', {
      autoTrim: true,
      remarks: bag('Only the programme team sees it.', 'Seule l’équipe du programme le voit.'),
    }),
    formEntry('postcode'),
    formEntry('country', { valuesListSort: 'az' }),
    formEntry('portrait', { placeholders: bag('https://…', 'https://…') }),
    formEntry('returning', { type: 'yesno' }),
    formEntry('lastVisit', { type: 'rating', showIf: [{ name: 'entity.returning', op: 'eq', val: true }] }),
  ],
  groups: [
    {
      key: 'networks',
      titles: bag('Where to find you', 'Où vous retrouver'),
      display: 'columns',
      fields: [
        formEntry('website', { type: 'website', placeholders: bag('Website', 'Site web') }),
        formEntry('linkedin', { type: 'linkedin', placeholders: bag('LinkedIn profile', 'Profil LinkedIn') }),
        ...Object.entries(networks).map(([key, placeholders]) => formEntry(key, { type: key, placeholders })),
      ],
    },
  ],
};

/**
 * The second page. The advice is written out by hand because it shows text and has no field behind
 * it. The limit of themes is stated twice, as max: 2 and in its description, so both have to
 * change together. The default of 12 seats lies within the range of 5 to 40. The room stays
 * hidden, as its value comes from the computed property in the template.
 */
const workshop = {
  key: 'workshop',
  titles: bag('Your workshop', 'Votre atelier'),
  fields: [
    {
      key: 'advice',
      type: 'display',
      labels: bag('A workshop lasts <b>90 minutes</b>.', 'Un atelier dure <b>90 minutes</b>.'),
      descriptions: bag(
        'People should leave with something they made.',
        'Chacun doit repartir avec sa réalisation.',
      ),
    },
    formEntry('title', { max: 60 }),
    formEntry('summary', { max: 300 }),
    formEntry('audience', { type: 'radio' }),
    formEntry('themes', { type: 'tags', max: 2, descriptions: bag('Two at most.', 'Deux au plus.') }),
    formEntry('subjects', { max: 3 }),
    formEntry('equipment', { type: 'multiselect' }),
    formEntry('seats', { min: 5, max: 40, defaultValues: 12 }),
    formEntry('room', { isHidden: true }),
  ],
};

/**
 * The last page. Both start and delivery are declared as dates, and the types time and datetime
 * choose what the person enters. For consent an answer is not enough: the value has to be true.
 * Its message is filed under requiredvalue, all in small letters, unlike the option requiredValue.
 * The captcha has no field in workshopFields, so it carries its own type and isMandatory.
 */
const practical = {
  key: 'practical',
  titles: bag('On the day', 'Le jour J'),
  fields: [
    formEntry('day'),
    formEntry('start', { type: 'time' }),
    formEntry('delivery', { type: 'datetime' }),
    formEntry('handout'),
    formEntry('poster'),
    formEntry('consent', {
      requiredValue: true,
      validations: { requiredvalue: bag('Please accept the charter', 'Merci d’accepter la charte') },
    }),
    { key: 'captcha', type: 'recaptcha', value: 'sandbox-site-key', isMandatory: true },
  ],
};

/**
 * The groups are the pages, in this order. The computed property links two entries of the second
 * page: choosing water, alone or with a projector, sets the hidden room to boathouse. The operator
 * is some because equipment holds a list, and the value water must stay a key of that field.
 */
const template = {
  groups: [host, workshop, practical],
  computedProperties: [
    { when: [{ name: 'equipment', op: 'some', val: 'water' }], set: [{ name: 'room', val: 'boathouse' }] },
  ],
  applyComputedProperties: true,
};

/**
 * The page below refers to the form by this id and does not hold the template itself, so the two
 * exports belong together.
 */
export const workshopForm = { id: guid('form:workshop'), template };

/**
 * The words in braces in the closing text repeat the keys of two entries on the first page, so
 * renaming one of those entries means changing both languages here.
 */
export const workshopPage = registrationPage(
  'workshop',
  bag('Propose a workshop', 'Proposer un atelier'),
  bag('Hosts get a pass for the three days.', 'Un pass de trois jours est offert à qui anime un atelier.'),
  {
    steps: [
      {
        type: 'personcreate',
        formTemplates: [workshopForm.id],
        properties: {},
        labels: stepLabels({
          'registration.end': bag(
            '<h3>Thank you, {firstname}!</h3><p>We will reply to {mail}.</p>',
            '<h3>Merci, {firstname} !</h3><p>Nous répondrons à {mail}.</p>',
          ),
        }),
      },
    ],
  },
);
