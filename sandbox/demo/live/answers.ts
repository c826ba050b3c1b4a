/** What the hall has answered in the opening live so far. */
import type {
  AnswerBody,
  LiveAnswerStatusName,
  LiveSessionStep,
} from '#modules/livesession/shared/liveRecords.ts';
import type { StoredAnswer } from '../../live/liveState.ts';
import type { DemoEvent } from '../feature.ts';
import { guid } from '../random.ts';
import { liveIds, openingSteps } from './lives.ts';

/**
 * One list for each status: the Record type makes the compiler reject a missing or misspelt one. A
 * text's position goes into its answer's id, author and time, so add new texts at the end of a
 * list to leave the earlier answers as they are.
 */
const questions: Record<LiveAnswerStatusName, string[]> = {
  Published: [
    'Combien a coûté le premier kilomètre ?',
    'Where did the traffic go once the ring road was closed?',
    'L’eau est-elle baignable toute l’année ?',
    'How did you win over the shopkeepers?',
    'Les poissons sont-ils revenus tout seuls ?',
    'What would you do differently today?',
    'Qui entretient les berges, et avec quel budget ?',
    'Did rents go up along the river?',
    'Que se passe-t-il lors d’une crue centennale ?',
    'Can a town of 5,000 afford this?',
  ],
  Draft: [
    'Avez-vous mesuré la baisse de température en été ?',
    'Were there any archaeological finds?',
    'Et les moustiques ?',
    'How long did the permits take?',
    'Les écoles ont-elles participé au chantier ?',
    'Is the bank accessible by wheelchair?',
    'Qu’avez-vous fait du béton retiré ?',
    'Who owns the river bed?',
    'Y a-t-il eu un référendum ?',
    'Which plants did best in the first year?',
  ],
  Processed: [
    'Quel a été le jour le plus difficile ?',
    'What convinced the mayor in the end?',
    'Par où commencer, lundi matin ?',
    'How do you find a buried river?',
    'Les opposants s’y baignent-ils aujourd’hui ?',
    'What did the residents ask for first?',
    'Comment avez-vous séparé les égouts de la rivière ?',
    'Did insurers change their terms?',
    'Quelle ville vous a inspirée ?',
    'What is the next stretch?',
  ],
  Rejected: [
    'Test',
    'What is the wifi password?',
    'À quelle heure est le déjeuner ?',
    'Hello from row twelve!',
    'On n’entend pas bien au fond',
    'Has anyone found a blue scarf?',
    'Bonjour maman',
    'Visit our stand!',
    'Où sont les vestiaires ?',
    'Can you hear me?',
  ],
};

/** The most frequent first. */
const words =
  'fraîche verte vivante ombragée calme solidaire bleue piétonne poreuse joyeuse sobre fertile walkable ouverte ' +
  'lente sauvage green douce fluviale partagée résiliente libre nourricière shady légère habitable curieuse ' +
  'swimmable simple fière';

/**
 * Each slot holds the same value, not a copy, so nothing may change one of these bodies in place.
 */
const repeated = <T>(count: number, value: T): T[] => Array.from({ length: count }, () => value);

/**
 * Pairs counts with the step's choices by position: for the travel step, 21 votes go to the first
 * choice and 3 to the fifth, 53 in all. A choice without a count gets no votes, and a step without
 * items yields an empty list. Each vote selects a single choice, even where the step allows
 * several.
 */
const votes = ({ template }: LiveSessionStep, counts: number[]): AnswerBody[] =>
  (template?.items ?? []).flatMap(({ id }, position) => repeated(counts[position] ?? 0, { selected: [id] }));

/**
 * Flattens the answers to one list, step by step. Ids and times depend on the position within a
 * step and status, not on the position in this list.
 */
export function openingAnswers({ attendees, calendar }: DemoEvent): StoredAnswer[] {
  // Must be a parsable date: NaN here would make toISOString throw on the first answer.
  const start = Date.parse(calendar.at(-1, '18:00'));
  // The index restarts at 0 on each call, so device 0 answers in each step. The status is part of
  // the id because the questions step is filled by four calls, whose indexes would otherwise
  // collide.
  const given = (step: LiveSessionStep, bodies: AnswerBody[], status: LiveAnswerStatusName = 'Draft') =>
    bodies.map((answer, index): StoredAnswer => {
      // Steps through the attendees seven at a time, shifted by the length of the status name: a
      // Draft starts at 5, then 12, 19 and so on, wrapping at the end. With no attendees the
      // remainder is NaN, the lookup gives undefined and displayName becomes null.
      const author = attendees[(index * 7 + status.length) % attendees.length];
      return {
        id: guid(`liveanswer:${step.id}:${status}:${index}`),
        liveSessionId: liveIds.opening,
        liveSessionStepId: step.id,
        userId: guid(`livedevice:${index}`),
        userLng: 'fr',
        answer,
        answerDate: new Date(start + index * 20_000).toISOString(),
        status,
        displayName: author ? `${author.firstname} ${author.lastname}` : null,
      };
    });
  const { poke, travel, wishes, word } = openingSteps;
  // A word's count falls with its rank: 10 for the first, ceil(10 / 1.6) = 7 for the second,
  // ceil(10 / 2.2) = 5 for the third. Rounding up leaves even the last word with one answer.
  return [
    ...given(poke, repeated(12, {})),
    ...given(travel, votes(travel, [21, 15, 9, 5, 3])),
    ...given(wishes, votes(wishes, [12, 8, 4, 2, 6, 3, 2, 5])),
    ...given(
      word,
      words.split(' ').flatMap((keyword, rank) => repeated(Math.ceil(10 / (1 + rank * 0.6)), { keyword })),
    ),
    ...Object.entries(questions).flatMap(([status, texts]) =>
      given(
        openingSteps.questions,
        texts.map((question) => ({ question })),
        status as LiveAnswerStatusName,
      ),
    ),
  ];
}
