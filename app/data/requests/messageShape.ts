import { date, number, recordOf, text } from './declaredShapes.ts';
import { person } from './recordShapes.ts';

/** Of a discussion, a session or the event. */
export const message = recordOf(
  [person, 'person'],
  [text, 'text'],
  [date, 'messageDate userMessageDate'],
  [number, 'likes'],
);
