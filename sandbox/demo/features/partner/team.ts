/** The team of Seconde Poutre with its badge quotas: staff badges in two products, and fitters' badges, all given. */
import type { DemoContent, DemoEvent, DemoFeature } from '../../feature.ts';
import { generatePeople, personId } from '../../people.ts';
import { guid } from '../../random.ts';
import { content, titled } from '../../templates/parts.ts';
import { showcaseExhibitor, workspacePage } from '../../templates/workspace.ts';
import { bag } from '../../text.ts';

/**
 * Describes the showcase exhibitor's team in two halves. The page and the member form are the same
 * for each event and come from both; people, person kinds, quotas and accounts depend on the
 * event's stand and come from main through team. Accounts refer to quotas by an id derived from
 * the product key, and to people by person id.
 */
const formTemplateId = guid('form:team-member');
const title = bag('Team', 'Équipe');
const description = bag(
  'Who is on your stand, and what each may do.',
  'Qui est sur votre stand, et ce que chacun peut faire.',
);

const memberForm = {
  groups: [
    {
      key: 'member',
      display: 'columns',
      fields: ['firstname', 'lastname', 'mail', 'jobTitle', 'company'].map((key) => ({
        key,
        type: 'field',
        autoTrim: true,
      })),
    },
  ],
};

/**
 * Each row holds key, kind and quota. The accounts below take 2 of 2 from included (noe, staff), 1
 * of 3 from extra (maelle) and 1 of 1 from fitters. The const assertion keeps the rows as tuples,
 * so quota is typed as a number when they are destructured.
 */
const products = [
  ['included', 'exhibitor', 2],
  ['extra', 'exhibitor', 3],
  ['fitters', 'fitter', 1],
] as const;

/**
 * An event without the showcase exhibitor gets an empty object, so no account or quota refers to a
 * stand that is not there.
 */
function team(event: DemoEvent): DemoContent['entities'] {
  const stand = showcaseExhibitor(event);
  if (!stand) return {};
  const exhibitorId = stand.id;
  // The company, job title and networking choice follow the spread, so they replace generated
  // values of the same name.
  const fitter = {
    ...generatePeople('fitter', 1, event.media, 33)[0]!,
    company: stand.name,
    jobTitle: 'Monteur de stand',
    allowNetworking: false,
  };
  // They work from the office, so they have no badge.
  const office = ['Comptable', 'Responsable de la communication'].map((jobTitle, index) => ({
    ...generatePeople('office', 1, event.media, 36 + index)[0]!,
    company: stand.name,
    jobTitle,
    allowNetworking: false,
  }));
  // Adds WITHBADGE to the given roles, so the fitter's empty list becomes ['WITHBADGE']. The
  // product must be a key of products, or the badge would point to a quota that does not exist. No
  // personId is set here: maelle and the fitter get theirs from the caller. Office accounts are
  // written out separately, since this helper would give them a badge.
  const account = (key: string, product: string, roles: string[]) => ({
    id: guid(`account:${key}:${stand.name}`),
    exhibitorId,
    roles: [...roles, 'WITHBADGE'],
    badgeProductId: guid(`badgequota:${product}`),
  });
  return {
    person: [fitter, ...office],
    personkind: [
      { id: guid('personkind:exhibitor'), code: 'exhibitor', title: bag('Exhibitor', 'Exposant') },
      { id: guid('personkind:fitter'), code: 'fitter', title: bag('Stand fitter', 'Monteur') },
    ],
    badgequota: products.map(([key, kind, quota]) => ({
      id: guid(`badgequota:${key}`),
      exhibitorId,
      kind,
      quota,
    })),
    'exhibitor/account': [
      account('noe', 'included', ['ADMIN', 'ISPUBLICCONTACT', 'ALLOWSCAN']),
      account('staff', 'included', ['ADMIN', 'ALLOWSCAN']),
      { ...account('maelle', 'extra', ['ALLOWSCAN']), personId: personId('maelle') },
      { ...account('fitter', 'fitters', []), personId: fitter.id },
      ...office.map(({ id }) => ({
        id: guid(`account:${id}`),
        exhibitorId,
        personId: id,
        roles: ['READER'],
      })),
    ],
  };
}

export const feature: DemoFeature = {
  both: () => ({
    workspace: [
      workspacePage('partnercontacts', title, [
        content(
          'team',
          'partneraccounts',
          { formTemplateId, showBadges: true },
          {
            ...titled(title, { description }),
            actions: [{ label: bag('Add team member', 'Ajouter un collaborateur') }],
          },
        ),
      ]),
    ],
    entities: { entityformtemplate: [{ id: formTemplateId, template: memberForm }] },
  }),
  main: (event) => ({ entities: team(event) }),
};
