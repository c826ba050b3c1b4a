/** The meetings of Seconde Poutre, and the attendees whom it can ask for one. */
import type { Entity } from '../../../model.ts';
import { later, toIsoDate } from '../../calendar.ts';
import type { DemoEvent, DemoFeature } from '../../feature.ts';
import { noe, personId } from '../../people.ts';
import { guid } from '../../random.ts';
import { content, titled } from '../../templates/parts.ts';
import { showcaseExhibitor, workspacePage } from '../../templates/workspace.ts';
import { bag } from '../../text.ts';

/**
 * Describes the stand's meetings in a compact table and expands each row into a full meeting
 * record with participants, times and, where the attendee proposed times, a request. The presence
 * of proposed decides who asked and who still has to answer. Alongside the meetings come the
 * stand's time slots and one piece of feedback, which finds its meeting through ids derived from
 * the title. The feature adds these records to the main event, with one page to answer requests
 * and another to book attendees.
 */
interface Plan {
  /**
   * Seed of the meeting's id and of its participants' ids, so it must be unique among the plans.
   */
  title: string;
  /**
   * The state of the meeting as a whole; the participants' own states are worked out from it and
   * from proposed.
   */
  status: 'Requested' | 'Accepted' | 'Declined' | 'Canceled';
  /** Days before the fair. */
  asked: number;
  /**
   * Day 0 is the first day of the fair. Without this the meeting has no start, end or location of
   * its own.
   */
  at?: [day: number, time: string];
  /** The times of the second day that the attendee has proposed. Without them the exhibitor has asked. */
  proposed?: string[];
  description?: string;
  /** The attendee's reason for declining. */
  notes?: string;
  /** Noé joins as an optional member. */
  withNoe?: boolean;
}

// biome-ignore format: one meeting a line
const plans: Plan[] = [
  { title: 'Des poutres pour une médiathèque', status: 'Requested', asked: 1, proposed: ['10:30', '15:30'], description: 'Nous cherchons huit poutres de six mètres pour la salle de lecture.' },
  { title: 'Parquet de réemploi pour un gymnase', status: 'Accepted', asked: 6, at: [0, '11:00'], withNoe: true, description: 'Nous déposons en avril 600 m² de parquet en érable. Il sera poncé et trié à l’atelier, puis livré par lots avec sa fiche de traçabilité.' },
  { title: 'Surveying a warehouse before demolition', status: 'Accepted', asked: 5, at: [1, '14:00'] },
  { title: 'Quarante portes coupe-feu', status: 'Requested', asked: 5 },
  { title: 'Oak trusses for a market hall', status: 'Requested', asked: 1 },
  { title: 'Des solives pour une école', status: 'Requested', asked: 2 },
  { title: 'A staircase for your showroom', status: 'Requested', asked: 2 },
  { title: 'Le plancher de la criée', status: 'Requested', asked: 3 },
  { title: 'Un bardage pour vos ateliers', status: 'Declined', asked: 4, notes: 'Le lot est déjà attribué. Reparlons-en pour la tranche 2.' },
  { title: 'Tuiles anciennes', status: 'Canceled', asked: 7, at: [2, '10:00'] },
];

/**
 * Half an hour from the given time, so 14:00 ends at 14:30. Meetings, proposals and the stand's
 * slots share it, which keeps their lengths equal.
 */
const slotAt = ({ calendar }: DemoEvent, day: number, time: string) => ({
  startDate: calendar.at(day, time),
  endDate: calendar.at(day, later(time, 30)),
});

function records(event: DemoEvent): Record<string, Entity[]> {
  const { calendar, attendees, exhibitors } = event;
  const stand = showcaseExhibitor(event);
  // Without the stand no records are made, though the workspace pages are still added.
  if (!stand) return {};
  const account = (key: string) => guid(`account:${key}:${stand.name}`);
  // The same numbering as for the leads: attendees first, then one person per exhibitor, counted
  // from 1.
  const colleague = personId(`exhibitor-${attendees.length + exhibitors.indexOf(stand) + 1}`);

  function meeting({ title, status, asked, at, proposed, description, notes, withNoe }: Plan, index: number) {
    // The stand's side is Requested when the attendee has proposed times, because the stand has
    // yet to answer. Otherwise the stand has asked and counts as Accepted.
    const member = { status: proposed ? 'Requested' : 'Accepted', isOwner: false };
    // The attendee must stay first, as the feedback refers to rank 0. Plan 0 gets the attendee at
    // position 20, plan 1 the one at 21. For a declined plan the attendee is Declined, the
    // colleague Accepted and the owner. Noé keeps isOwner false from member in every case.
    const participants = [
      {
        personId: attendees[20 + index]?.id,
        status: proposed ? 'Accepted' : status,
        isOwner: !!proposed,
        notes,
      },
      { ...member, personId: colleague, exhibitorAccountId: account('staff'), isOwner: !proposed },
      ...(withNoe
        ? [{ ...member, personId: noe, exhibitorAccountId: account('noe'), isOptional: true }]
        : []),
    ];
    // The optional chaining is needed because TypeScript does not carry the earlier null check
    // into a hoisted function declaration.
    const location = `Stand ${stand?.stand}`;
    // Proposed times are on day 1; the result is undefined without them, which leaves the request
    // out of the record below.
    const timeslots = proposed?.map((time) => slotAt(event, 1, time));
    // A meeting with at has its slot and location at the top level, while a proposal keeps them
    // inside the request's payload. The first plan therefore offers 10:30 and 15:30 without a
    // start date of its own.
    return {
      id: guid(`meeting:${title}`),
      exhibitorId: stand?.id,
      title,
      description,
      status,
      meetingKind: proposed ? 'Free' : 'BusinessMeeting',
      meetingCreationDate: toIsoDate(calendar.at(-asked, '15:10')),
      meetingPersons: participants.map((entry, rank) => ({
        id: guid(`meeting-person:${title}:${rank}`),
        ...entry,
      })),
      ...(at && { ...slotAt(event, ...at), location }),
      ...(timeslots && {
        request: { type: 'meetingrequest', payload: { meetingKind: 'Free', location, timeslots } },
      }),
    };
  }

  // One row per day of the fair, the row index being the day. Accepted plans should have their
  // time here, as 11:00 on day 0 and 14:00 on day 1 do.
  const booked = [
    ['11:00', '11:30', '13:00', '13:30'],
    ['10:30', '14:00', '14:30', '15:30'],
    ['10:00', '10:30'],
  ];
  // Listed under reserved and again within timeslots, so the total is 10 + 1 = 11 slots.
  const reserved = [slotAt(event, 0, '16:00')];
  const timeslots = [
    ...booked.flatMap((times, day) => times.map((time) => slotAt(event, day, time))),
    ...reserved,
  ];
  // Takes the first accepted plan, now the gymnasium floor. Reordering the plans can move the
  // feedback to another meeting, and at least one plan must be accepted for its ids to lead
  // anywhere.
  const held = plans.find(({ status }) => status === 'Accepted')?.title;
  const feedback = {
    id: guid(`meeting-feedback:${held}`),
    exhibitorId: stand.id,
    meetingId: guid(`meeting:${held}`),
    meetingPersonId: guid(`meeting-person:${held}:0`),
    personId: colleague,
    nextstep: 'quote',
  };
  return {
    meetingfeedback: [feedback],
    meeting: plans.map(meeting),
    partnertimeslots: [{ id: stand.id, timeslots, reserved }],
  };
}

const listTitle = bag('Meetings', 'Rendez-vous');
const listDescription = bag(
  'Your team’s agenda, and the requests to answer.',
  'Votre agenda et les demandes à traiter.',
);
const bookingTitle = bag('Meet attendees', 'Prendre rendez-vous');
const bookingDescription = bag(
  'Find the people you want to see on your stand.',
  'Trouvez qui recevoir sur votre stand.',
);

/**
 * Sector and country are both shown as columns and offered as filters, whereas names and company
 * are found through the text search.
 */
const booking = {
  columnsToDisplay: ['sector', 'country'],
  filters: {
    searchablefields: [
      { name: 'sector', type: 'SelectList', label: bag('Sector', 'Secteur') },
      { name: 'country', type: 'SelectList', label: bag('Country', 'Pays') },
    ],
    textsearch: ['firstname', 'lastname', 'company'],
    textsearchPlaceholder: bag('Name or organisation', 'Nom ou organisation'),
  },
  pagerPosition: 'both',
  itemslabel: bag('attendees', 'participants'),
};

export const feature: DemoFeature = {
  // The pages are built in place, since nothing else uses them, and only the records need the
  // event.
  main: (event) => ({
    workspace: [
      workspacePage('partnermeetings', listTitle, [
        content(
          'meetings',
          'partnermeetings',
          { pageSize: 20 },
          titled(listTitle, { description: listDescription }),
        ),
      ]),
      workspacePage('partnerbusinessmeetings', bookingTitle, [
        content(
          'booking',
          'partnerbusinessmeetings',
          booking,
          titled(bookingTitle, { description: bookingDescription }),
        ),
      ]),
    ],
    configuration: {
      exhibitors: {
        businessMeetingConfig: {
          timeslotAssignMode: 1,
          sendRequestAgainMailTemplateId: guid('mail:meeting-reminder'),
        },
      },
    },
    entities: records(event),
  }),
};
