/** Live sessions. */
import type { Entity } from '../../model.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { openingAnswers } from '../live/answers.ts';
import { closingLive, openingLive, workshopLive } from '../live/lives.ts';
import { camille, ines } from '../people.ts';
import { guid } from '../random.ts';
import { action, bloc, content, header } from '../templates/parts.ts';
import { bag } from '../text.ts';

/**
 * Links three prepared live sessions to sessions of the main event and announces the opening one
 * on its home page. This helper finds the first session of a format that has Inès among its
 * speakers, or undefined, and both `liveRecords` and the teaser rely on it, so they agree on the
 * keynote. The links are written in both directions, on the live and on the session.
 */
const sessionOf = (event: DemoEvent, format: string) =>
  event.sessions.find(
    (session) => session.format === format && session.speakers.some(({ id }) => id === ines),
  );

/** Ties the lives to Inès's keynote, workshop and plenary, as far as the programme has them. */
function liveRecords(event: DemoEvent): Record<string, Entity[]> {
  const workshop = sessionOf(event, 'workshop');
  // A live whose session is not found stays in the list with an undefined `sessionId`.
  const lives = [
    { ...openingLive, sessionId: sessionOf(event, 'keynote')?.id },
    { ...workshopLive, sessionId: workshop?.id },
    { ...closingLive, sessionId: sessionOf(event, 'plenary')?.id },
  ];
  // `flatMap` with an empty array drops the lives without a session, so no session record is made
  // with an undefined id. Camille's agenda entry likewise needs the workshop to exist.
  return {
    livesession: lives,
    liveanswer: openingAnswers(event),
    session: lives.flatMap(({ id, sessionId }) => (sessionId ? { id: sessionId, liveSessionId: id } : [])),
    sessionperson: workshop
      ? [
          {
            id: guid(`agenda:${camille}:${workshop.id}`),
            sessionId: workshop.id,
            personId: camille,
            status: 'Active',
          },
        ]
      : [],
  };
}

/** On the home page while the opening live runs. Its session's page leads Inès to the board and the second screen. */
const teaser = (keynote: { id: string } | undefined) =>
  bloc(
    'live',
    [
      content(
        'live-teaser',
        'teaserlivesession',
        {
          liveSessionId: openingLive.id,
          alwaysShow: false,
          template: null,
          html: bag(
            '<p>Inès has questions for the hall. Answer from your seat.</p>',
            '<p>Inès a des questions pour la salle. Répondez depuis votre place.</p>',
          ),
        },
        {
          ...header(bag('Live from La Nef', 'En direct de La Nef')),
          layout: { align: 'center' },
          actions: [
            action(bag('Take part', 'Participer'), { target: `livesession/${openingLive.id}` }, false),
            ...(keynote
              ? [action(bag('See the session', 'Voir la session'), { target: `session/${keynote.id}` })]
              : []),
          ],
        },
      ),
    ],
    { themePreset: 'darkbloc' },
  );

export const feature: DemoFeature = {
  // Looks up the keynote again for the teaser. Without one, the teaser keeps its first action and
  // leaves out the link to the session.
  main: (event) => ({
    blocs: { home: [[15, teaser(sessionOf(event, 'keynote'))]] },
    entities: liveRecords(event),
  }),
};
