import type { OpenTextAnswer } from '../liveRecords.ts';

/** By message id, the last turn at whose end it was on the screen. */
export type PastTurns = ReadonlyMap<string, number>;

/**
 * The order in which messages take their places: first those that have not had a turn, the newest of them at the
 * top, then those whose turn is longest ago.
 */
export function inTurn(messages: readonly OpenTextAnswer[], pastTurns: PastTurns): OpenTextAnswer[] {
  return messages
    .map((message, position) => ({
      message,
      position,
      turn: pastTurns.get(message.id) ?? 0,
      sentAt: Date.parse(message.answerDate ?? '') || 0,
    }))
    .sort((a, b) => a.turn - b.turn || b.sentAt - a.sentAt || b.position - a.position)
    .map(({ message }) => message);
}
