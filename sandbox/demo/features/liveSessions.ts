/** Live sessions. */
import type { Entity } from '../../model.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { openingAnswers } from '../live/answers.ts';
import { closingLive, openingLive, workshopLive } from '../live/lives.ts';
import { camille, ines } from '../people.ts';
import { guid } from '../random.ts';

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

export const feature: DemoFeature = {
  main: (event) => ({ entities: liveRecords(event) }),
};
