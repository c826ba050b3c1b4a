import dayjs from 'dayjs';
import type { I18nResource } from '#app/types/texts.ts';
import type { TimeSpan } from './extendedFields.ts';
import { slotText } from './timeslots.ts';

/**
 * The answer to a meeting is stored as "trad:<text key>;<name>:<value>;…", so that each side reads it in their own
 * language. In a value, ";" is written as "%3B", or the value could add parts of its own.
 */

const prefix = 'trad:';

const escapeValue = (value: string) => value.replace(/[%;]/g, encodeURIComponent);
const unescapeValue = (value: string) => value.replace(/%(25|3A|3B)/gi, decodeURIComponent);

export const answerTexts = {
  acceptRequest: ({ startDate, endDate }: TimeSpan) =>
    `trad:discussionthreads.msg.acceptmeeting;start:${escapeValue(startDate)};end:${escapeValue(endDate)}`,
  slotNotAvailable: 'trad:discussionthreads.msg.timeslotnotavailable',
  declineRequest: 'trad:discussionthreads.msg.declinemeeting',
  acceptInvitation: 'trad:discussionthreads.msg.acceptmeetinginvitation;',
  declineInvitation: 'trad:discussionthreads.msg.declinemeetinginvitation',
};

/** Returns the text to display for a message. Each value fills one placeholder; those without any are removed. */
export function getTradsMessageContent(
  text: string | null | undefined,
  { translate, i18n }: I18nResource,
  timeZone: string | undefined,
): string {
  if (!text?.startsWith(prefix)) return text ?? '';
  const [key = '', ...parts] = text.slice(prefix.length).split(';');
  const values = new Map<string, string[]>();
  const add = (name: string, value: string) => values.set(name, [...(values.get(name) ?? []), value]);
  for (const part of parts) {
    const colon = part.indexOf(':');
    add(part.slice(0, Math.max(colon, 0)), unescapeValue(part.slice(colon + 1)));
  }
  // Anyone can type such a text, with any dates.
  const [startDate, endDate] = ['start', 'end'].map((name) =>
    values.get(name)?.findLast((date) => dayjs(date).isValid()),
  );
  if (startDate && endDate) add('date', slotText(i18n, { startDate, endDate }, timeZone));

  return translate(key).replace(/( ?)\{([^{}]*)\}/g, (placeholder, blank: string, name: string) => {
    if (!values.has(name)) return '';
    const value = values.get(name)?.shift();
    return value === undefined ? placeholder : blank + value;
  });
}
