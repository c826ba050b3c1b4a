/*
 * Builds an event's detail record from a short summary, adding the ids, dates, address and
 * settings that follow from it. Day and time pairs go through the calendar, so the record moves
 * with it, and the id is derived from the tiny URL, so a new URL means a new id.
 */
import type { EventData } from '../model.ts';
import type { Calendar } from './calendar.ts';
import type { Picture } from './media.ts';
import { guid } from './random.ts';
import type { Bag } from './text.ts';

export const customerId = guid('customer');
export const tenantId = 'rive-neuve';

interface EventSummary {
  tinyUrl: string;
  title: Bag;
  description: Bag;
  city: string;
  picture: Picture;
  /**
   * Spread into `calendar.at`: `[0, '09:00']` becomes `calendar.at(0, '09:00')`.
   */
  start: [day: number, time: string];
  end: [day: number, time: string];
  /** Only people who are registered see the content. */
  isPrivate: boolean;
}

/** The event's record with its general settings. Features add their switches with `configuration`. */
export function eventDetail(summary: EventSummary, baseUrl: string, calendar: Calendar): EventData['detail'] {
  // Takes out the fields that are converted or placed by hand. What remains in `texts` is copied
  // as it stands, so a new summary field lands in the record unless it is taken out here too.
  const { tinyUrl, isPrivate, start, end, ...texts } = summary;
  return {
    id: guid(`event:${tinyUrl}`),
    tinyUrl,
    tenantId,
    customerId,
    ...texts,
    startDate: calendar.at(...start),
    endDate: calendar.at(...end),
    timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    computedUrl: `${baseUrl}/${tinyUrl}`,
    thirdParties: {},
    configuration: {
      global: { defaultLanguage: 'en', supportedLanguages: ['en', 'fr'] },
      companion: { requireAuthenticationForContent: isPrivate, cookiesWarning: { enabled: false } },
      registration: {},
    },
  };
}
