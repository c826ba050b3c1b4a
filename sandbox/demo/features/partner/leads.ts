/** The leads that the team of Seconde Poutre has collected, with their page and their leaderboard. */
import type { Entity } from '../../../model.ts';
import { later, toIsoDate } from '../../calendar.ts';
import type { DemoEvent, DemoFeature } from '../../feature.ts';
import { noe, personId } from '../../people.ts';
import { guid } from '../../random.ts';
import { bloc, content, titled } from '../../templates/parts.ts';
import { showcaseExhibitor, workspacePage } from '../../templates/workspace.ts';
import { bag } from '../../text.ts';

/**
 * Generates a fixed number of badge scans for the showcase stand and shows them on a workspace
 * page and in a leaderboard. Each scan takes its visitor, collector and answers from short lists
 * by its index, so the result is the same on every run with the same event. The pages belong to
 * both events, but the scans are added for the main event only. Without a showcase stand there are
 * no scans.
 */
const leadCount = 120;

/**
 * Repeats every five leads. The last entry has no notes, so every fifth lead comes without them.
 */
const answers = [
  { interest: 'order', notes: 'Cherche 40 portes coupe-feu' },
  { interest: 'project', notes: 'Rappeler lundi pour la charpente' },
  { interest: 'curious', notes: 'Wants to visit the warehouse' },
  { interest: 'project', notes: 'Projet de préau, 2 ans' },
  { interest: 'curious' },
];

/** Newest first, from the evening before the fair. Some people were scanned twice, and a few badges are unknown. */
function leads(event: DemoEvent): Entity[] {
  const { calendar, attendees, speakers, exhibitors } = event;
  const stand = showcaseExhibitor(event);
  if (!stand) return [];
  // Rebuilds the key of a person numbered after all attendees: with 100 attendees and the stand at
  // index 2 it is exhibitor-103. This must follow the numbering used where those people are
  // created.
  const colleague = personId(`exhibitor-${attendees.length + exhibitors.indexOf(stand) + 1}`);
  // Noé appears twice so that the ranking is uneven: of 120 leads he has 60, and the other two
  // have 30 each.
  const collectors = [noe, colleague, noe, personId('maelle')];
  const visitors = [...attendees.slice(5), ...speakers];
  return Array.from({ length: leadCount }, (_, index) => {
    // Leads 39, 79 and 119 have no person, so their personId is null and their badge id is made
    // up. The modulo starts the visitors again when there are fewer than 120, which is how someone
    // is scanned twice. Times fall as the index rises, from 14:00 plus 360 minutes, 20:00, down to
    // 14:03.
    const person = index % 40 === 39 ? undefined : visitors[index % visitors.length];
    return {
      id: guid(`lead:${index}`),
      exhibitorId: stand.id,
      ownerId: collectors[index % collectors.length],
      personId: person?.id ?? null,
      badgeId: person?.badgeId ?? guid(`badge:${index}`),
      scanDate: toIsoDate(calendar.at(-1, later('14:00', 3 * (leadCount - index)))),
      ...answers[index % answers.length],
    };
  });
}

const title = bag('Leads', 'Contacts scannés');
const description = bag('The badges that your team has scanned.', 'Les badges scannés par votre équipe.');
const leaderboard = content(
  'leaderboard-content',
  'partnerscanleaderboard',
  {},
  titled(bag('Leaderboard', 'Classement de l’équipe')),
);

/** A title alone says nothing. */
const withoutLeads =
  '##blocid:has(.dynamic-bloc-partnerscanleaderboard .bloc-content:empty) { display: none; }';

/**
 * The custom CSS hides the leaderboard bloc when its content is empty, which matters where an
 * event has no scans to rank.
 */
export const feature: DemoFeature = {
  both: () => ({
    workspace: [
      workspacePage('partnerscans', title, [
        content('partnerscans', 'partnerscans', {}, titled(title, { description })),
      ]),
    ],
    blocs: { partnerhome: [[50, bloc('leaderboard', [leaderboard], { customCSS: withoutLeads })]] },
  }),
  main: (event) => ({ entities: { scan: leads(event) } }),
};
