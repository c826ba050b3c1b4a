/** The exhibitors' workspace and their leads. */
import type { Entity } from '../../model.ts';
import { toIsoDate } from '../calendar.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField } from '../fields.ts';
import { noe } from '../people.ts';
import { guid } from '../random.ts';
import { type Config, page } from '../templates/parts.ts';
import { teaser } from '../templates/teasers.ts';
import { bag } from '../text.ts';

const title = bag('Exhibitor’s space', 'Espace exposant');

const partnerWorkspace = page(title, [teaser('workspaces', 'partnerworkspaceteaser', title, {})]);

/** Badges that the staff of Seconde Poutre scanned while the stands were being set up. */
function leads({ calendar, attendees, exhibitors }: DemoEvent): Entity[] {
  const stand = exhibitors.find(({ name }) => name === 'Seconde Poutre');
  if (!stand) return [];
  const notes = [
    'Cherche 40 portes coupe-feu',
    'Rappeler lundi pour la charpente',
    'Wants to visit the warehouse',
    'Projet de préau, 2 ans',
  ];
  return attendees.slice(5, 5 + notes.length).map((person, index) => ({
    id: guid(`lead:${index}`),
    exhibitorId: stand.id,
    ownerId: noe,
    personId: person.id,
    badgeId: person.badgeId,
    scanDate: toIsoDate(calendar.at(-1, `1${5 + index}:20`)),
    interest: index % 2 ? 'project' : 'order',
    notes: notes[index],
  }));
}

function configuration({ exhibitors }: DemoEvent): Config {
  const enabled = exhibitors.length > 0;
  return {
    exhibitors: {
      useExhibitorCockpit: enabled,
      allowExhibitorScan: enabled,
      allowExhibitorStaff: enabled,
      attendeeToPartnerNetworking: { enabled },
      businessMeetingConfig: { enabled },
    },
    registered: { allowRegisteredScan: true },
  };
}

export const feature: DemoFeature = {
  both: (event) => ({
    pages: { 'partner-workspace': partnerWorkspace },
    configuration: configuration(event),
    fields: {
      ExhibitorScan: [
        defineField('interest', 'selectlist', bag('Interest', 'Intérêt'), {
          values: {
            curious: bag('Just looking', 'Par curiosité'),
            project: bag('Has a project', 'A un projet'),
            order: bag('Wants to order', 'Souhaite commander'),
          },
        }),
        defineField('notes', 'multilinetext', bag('Notes', 'Notes')),
      ],
    },
  }),
  main: (event) => ({
    entities: { scan: leads(event) },
  }),
};
