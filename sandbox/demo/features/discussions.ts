/** Discussions, and the meetings that are agreed in them. */
import type { Entity } from '../../model.ts';
import { later, toIsoDate } from '../calendar.ts';
import { councilDiscussions, type Discussion, fairDiscussions, type Line } from '../discussionsTable.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField } from '../fields.ts';
import { camille, ines, judith, noe } from '../people.ts';
import { guid } from '../random.ts';
import { bloc, content, page } from '../templates/parts.ts';
import { bag } from '../text.ts';

/**
 * Describes a meeting once, so that the meeting record, the request and the invitation in a
 * message all show the same title, place and times.
 */
interface Plan {
  title: string;
  /** The owner comes first. */
  people: string[];
  /**
   * Id of a person who dropped out. Only that person's status becomes 'Canceled'; the meeting
   * itself keeps its own.
   */
  canceled?: string;
  /**
   * For a hosted meeting the exhibitor's stand is appended to this text in the meeting record,
   * while the request message keeps it as written.
   */
  location: string;
  /** Counted from the event's first day. */
  day: number;
  /** An accepted meeting takes place at the first. */
  times: string[];
  /**
   * Length of each proposed time, so all the times of one plan last equally long.
   */
  minutes: number;
  /**
   * True while no time has been agreed: the meeting is 'Requested', carries the request and has no
   * dates of its own. Otherwise it is 'Accepted' at the first of `times`.
   */
  isOpen?: boolean;
  /** Held at this exhibitor's stand, on its behalf. */
  host?: string;
}

// biome-ignore format: one meeting a line
const fairMeetings: Record<string, Plan> = {
  stairs: { title: 'Un escalier de 17 marches', people: [noe, camille], location: 'Stand', day: 0, times: ['13:15', '17:30'], minutes: 30, host: 'Seconde Poutre' },
  river: { title: 'Le coude de la rivière', people: [camille, ines, judith], canceled: judith, location: 'Café du quai', day: 0, times: ['10:20'], minutes: 20 },
  store: { title: 'Visite de la réserve', people: [noe, judith], location: 'Quai de livraison', day: 1, times: ['17:30'], minutes: 30 },
  closing: { title: 'Préparer la séance de clôture', people: [judith, camille], location: 'Le Belvédère', day: 1, times: ['13:00', '16:00'], minutes: 30, isOpen: true },
  barge: { title: 'Livrer l’escalier par le fleuve', people: [camille, noe], location: 'Café du quai', day: 2, times: ['09:00', '12:30'], minutes: 30, isOpen: true },
};

// biome-ignore format: one meeting a line
const councilMeetings: Record<string, Plan> = {
  charter: { title: 'La onzième phrase', people: [judith, camille], location: 'Le vestibule', day: 1, times: ['08:15', '12:00'], minutes: 30, isOpen: true },
};

/**
 * Gives one slot for each proposed time, in the order of the plan; 13:15 with 30 minutes runs to
 * 13:45. The time is part of the key, so the slots of one plan stay distinct. Callers take the
 * first slot as the agreed one, so `times` must not be empty and its order matters.
 */
const slotsOf = ({ calendar, firstDay }: DemoEvent, { title, day, times, minutes }: Plan) =>
  times.map((time) => ({
    key: guid(`meeting-slot:${title}:${time}`),
    startDate: calendar.at(firstDay + day, time),
    endDate: calendar.at(firstDay + day, later(time, minutes)),
  }));

/**
 * The record, the request's payload and the link to its message all use this id, which is what
 * lets them be joined. The agenda feature builds its ids from 'meeting:' and a title in the same
 * way, so titles must be unique across both features.
 */
const meetingId = ({ title }: Plan) => guid(`meeting:${title}`);

function requestOf(event: DemoEvent, plan: Plan) {
  const timeslots = slotsOf(event, plan);
  // An accepted plan carries its answer, with the first slot as the selection; an open one leaves
  // out both keys, so the request remains unanswered.
  const answer = plan.isOpen ? {} : { status: 1, selection: timeslots[0] };
  const asked = { meetingKind: 'Free', location: plan.location, capacity: 2, timeslots };
  return { type: 'meetingrequest', payload: { ...asked, requestedMeetingId: meetingId(plan), ...answer } };
}

function meeting(event: DemoEvent, plan: Plan): Entity {
  const { title, people, canceled, isOpen } = plan;
  // A plan without a host compares names with undefined and finds no exhibitor, and the meeting is
  // then an ordinary one. A misspelt host has the same result, with no error.
  const host = event.exhibitors.find(({ name }) => name === plan.host);
  const location = host ? `${plan.location} ${host.stand}` : plan.location;
  const { startDate, endDate } = slotsOf(event, plan)[0]!;
  const status = isOpen ? 'Requested' : 'Accepted';
  // An open meeting gets the request, an accepted one its dates, never both. Spreading an
  // undefined host adds nothing, so the exhibitor's keys appear only on a hosted meeting. The
  // account id of the owner is always built with 'noe', so a hosted plan has to list noe first, as
  // the only one here does.
  return {
    id: meetingId(plan),
    title,
    location,
    status,
    meetingCreationDate: toIsoDate(event.calendar.at(-2, '11:00')),
    ...(isOpen ? { request: requestOf(event, plan) } : { startDate, endDate }),
    ...(host && {
      exhibitorId: host.id,
      meetingKind: 'BusinessMeeting',
      timeslots: [{ startDate, endDate, roomName: location }],
    }),
    meetingPersons: people.map((personId, index) => ({
      id: guid(`meeting-person:${title}:${index}`),
      personId,
      status: personId === canceled ? 'Canceled' : status,
      isOwner: index === 0,
      exhibitorAccountId: host && index === 0 ? guid(`account:noe:${host.name}`) : null,
    })),
  };
}

/**
 * A line is either plain text or an object with a single key, such as `request` or `accept`, whose
 * value is the key of a plan. That key must exist in `plans`: the assertion silences the compiler,
 * but a wrong key would throw once the plan is read.
 */
function messageContent(event: DemoEvent, plans: Record<string, Plan>, said: Line[3]) {
  if (typeof said === 'string') return { text: said, extendedFields: null };
  const plan = plans[Object.values(said)[0]!]!;
  // An acceptance is sent as a text key with the dates of the first slot, the same ones the
  // accepted meeting carries, and needs no extended fields.
  if ('accept' in said) {
    const { startDate, endDate } = slotsOf(event, plan)[0]!;
    const text = `trad:discussionthreads.msg.acceptmeeting;start:${startDate};end:${endDate}`;
    return { text, extendedFields: null };
  }
  // What is neither text nor an acceptance is a request or, failing that, an invitation, which
  // embeds the full meeting record. The payload is stored as a JSON string, with the plan's title
  // as the visible text.
  const fields =
    'request' in said
      ? requestOf(event, plan)
      : { type: 'meetinginvite', payload: { meeting: meeting(event, plan) } };
  return { text: plan.title, extendedFields: JSON.stringify(fields) };
}

/**
 * Thread and message ids come from positions in the lists, so inserting a discussion or a line
 * shifts the ids after it. Both the messages and the links from meetings go through the same two
 * helpers, which keeps them in step.
 */
function records(event: DemoEvent, discussions: Discussion[], plans: Record<string, Plan>) {
  const dateOf = (day: number, time: string) => toIsoDate(event.calendar.at(day, time));
  const threadId = (index: number) => guid(`thread:${index}`);
  const messageId = (thread: number, index: number) => guid(`message:${thread}:${index}`);
  // Finds the lines that make a request and notes which thread and message each meeting came from.
  // `flatMap` with an empty array drops the other lines while `index` still counts them, so the
  // message id stays correct.
  const requests = discussions.flatMap(({ lines }, thread) =>
    lines.flatMap(([, , , said], index) =>
      typeof said === 'object' && 'request' in said
        ? [
            {
              id: meetingId(plans[said.request]!),
              discussionThreadId: threadId(thread),
              fromMessageId: messageId(thread, index),
            },
          ]
        : [],
    ),
  );
  return {
    discussionthread: discussions.map(({ people }, index) => ({
      id: threadId(index),
      participants: people.map((id) => ({ id })),
      creationDate: dateOf(-6, '18:25'),
    })),
    discussionmessage: discussions.flatMap(({ lines }, thread) =>
      lines.map(([personId, day, time, said], index) => ({
        id: messageId(thread, index),
        discussionThreadId: threadId(thread),
        personId,
        messageDate: dateOf(day, time),
        userMessageDate: dateOf(day, time),
        ...messageContent(event, plans, said),
      })),
    ),
    // Records of the same id are merged.
    meeting: [...Object.values(plans).map((plan) => meeting(event, plan)), ...requests],
  };
}

/**
 * One field definition shared by both feedback forms, where it comes last and, unlike the choice
 * before it, is not marked mandatory.
 */
const comment = defineField('comment', 'multilinetext', bag('Comment', 'Commentaire'));

const feedbackFields = [
  defineField('useful', 'selectlist', bag('Was it useful?', 'Était-ce utile ?'), {
    values: { yes: bag('Yes', 'Oui'), partly: bag('Partly', 'En partie'), no: bag('No', 'Non') },
    isMandatory: true,
  }),
  comment,
];

/**
 * The form for the host of the stairs meeting, which asks about the follow-up where the general
 * form asks whether the meeting was useful.
 */
const exhibitorFeedbackFields = [
  defineField('nextstep', 'selectlist', bag('Next step', 'Suite à donner'), {
    values: {
      quote: bag('Send a quote', 'Envoyer un devis'),
      visit: bag('Visit the site', 'Visiter le chantier'),
      none: bag('None', 'Aucune'),
    },
    isMandatory: true,
  }),
  comment,
];

export const feature: DemoFeature = {
  both: () => ({
    pages: {
      discussionthread: page(bag('Discussions', 'Discussions'), [
        bloc('discussionthread', [content('discussionthread-content', 'discussionthread', {})], {
          themePreset: 'whitebloc',
        }),
      ]),
    },
    configuration: { networking: { hasMeetings: true } },
    fields: { MeetingFeedback: feedbackFields },
  }),
  main: (event) => {
    // Adds a discussion with no lines between camille and the fourth speaker, so that an empty
    // thread exists. Using `slice` gives an empty list when there are fewer than four speakers,
    // where indexing would give undefined. It is appended last and so leaves the other thread ids
    // unchanged.
    const withoutMessages = event.speakers
      .slice(3, 4)
      .map(({ id }) => ({ people: [camille, id], lines: [] }));
    // Looks up the exhibitor by the name in the plan, because the key of its form needs the id. If
    // no exhibitor has that name, the extra form is left out.
    const host = event.exhibitors.find(({ name }) => name === fairMeetings.stairs?.host);
    return {
      entities: records(event, [...fairDiscussions, ...withoutMessages], fairMeetings),
      fields: host ? { [`MeetingFeedback-${host.id}`]: exhibitorFeedbackFields } : {},
    };
  },
  // Same path as the main event with the council's own tables; its single plan is open and has no
  // host, so no exhibitor form is added.
  second: (event) => ({ entities: records(event, councilDiscussions, councilMeetings) }),
};
