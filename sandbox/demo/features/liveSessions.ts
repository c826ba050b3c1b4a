/** Live sessions. */
import type { Entity } from '../../model.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { openingAnswers } from '../live/answers.ts';
import { closingLive, openingLive, workshopLive } from '../live/lives.ts';
import { camille, ines } from '../people.ts';
import { guid } from '../random.ts';
import { action, bloc, content, header } from '../templates/parts.ts';
import { bag } from '../text.ts';

/** Ties the lives to Inès's keynote, workshop and plenary, as far as the programme has them. */
function liveRecords(event: DemoEvent): Record<string, Entity[]> {
  const sessionOf = (format: string) =>
    event.sessions.find(
      (session) => session.format === format && session.speakers.some(({ id }) => id === ines),
    );
  const workshop = sessionOf('workshop');
  const lives = [
    { ...openingLive, sessionId: sessionOf('keynote')?.id },
    { ...workshopLive, sessionId: workshop?.id },
    { ...closingLive, sessionId: sessionOf('plenary')?.id },
  ];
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

/** On the home page while the opening live runs. */
const teaser = bloc(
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
        actions: [action(bag('Take part', 'Participer'), { target: `livesession/${openingLive.id}` }, false)],
      },
    ),
  ],
  { themePreset: 'darkbloc' },
);

export const feature: DemoFeature = {
  main: (event) => ({ blocs: { home: [[15, teaser]] }, entities: liveRecords(event) }),
};
