import type { EventData } from '../model.ts';
import type { Calendar } from './calendar.ts';
import type { Picture } from './media.ts';
import { guid } from './random.ts';
import { hasModule } from './templates/modules.ts';
import type { Bag } from './text.ts';
import { networkingDomains, themes } from './themes.ts';

export const customerId = guid('customer');
export const tenantId = 'rive-neuve';

interface EventSummary {
  tinyUrl: string;
  title: Bag;
  description: Bag;
  city: string;
  picture: Picture;
  start: [day: number, time: string];
  end: [day: number, time: string];
  /** Only people who are registered see the content. */
  isPrivate: boolean;
  hasExhibitors: boolean;
}

const indexed = (...fields: [key: string, weight: number][]) =>
  fields.map(([key, weight]) => ({ key, weight }));

const searchCollections = [
  {
    type: 'session',
    enabled: true,
    indexedFields: indexed(['title', 10], ['byline', 6], ['kicker', 3], ['description', 1]),
  },
  {
    type: 'speaker',
    enabled: true,
    indexedFields: indexed(['lastname', 10], ['firstname', 8], ['company', 4], ['jobTitle', 2]),
  },
  {
    type: 'exhibitor',
    enabled: true,
    indexedFields: indexed(['name', 10], ['tagline', 3], ['description', 1]),
  },
  { type: 'eventtheme', enabled: true, indexedFields: indexed(['title', 10], ['description', 2]) },
];

export function eventDetail(summary: EventSummary, baseUrl: string, calendar: Calendar): EventData['detail'] {
  const { tinyUrl, isPrivate, hasExhibitors, start, end, ...texts } = summary;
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
      content: { hasEventThemes: true, hasSpeakers: true, hasSessions: true },
      exhibitors: {
        hasExhibitors,
        exhibitorsCanHaveSessions: true,
        useExhibitorCockpit: hasExhibitors && hasModule('module.partnerworkspace'),
        allowExhibitorScan: hasExhibitors,
        allowExhibitorStaff: hasExhibitors,
        attendeeToPartnerNetworking: { enabled: hasExhibitors },
        businessMeetingConfig: { enabled: hasExhibitors },
      },
      companion: {
        requireAuthenticationForContent: isPrivate,
        useFavorites: true,
        useExhibitorFavorites: hasExhibitors,
        eventMessages: { enabled: true, allowAnonymous: false },
        sessionMessages: { allowAnonymous: false },
        globalSearch: { enabled: hasModule('module.search'), collections: searchCollections },
        cookiesWarning: { enabled: false },
      },
      networking: { hasNetworking: true, allowedPersonKinds: [], dontRequireContactRequest: false },
      networkingDomains: {
        categories: themes.map(({ key, title, domains }) => ({ key, labels: title, domains })),
        domains: Object.entries(networkingDomains).map(([key, labels]) => ({ key, labels })),
      },
      registered: { allowRegisteredScan: true },
      registration: isPrivate ? {} : { defaultRegistrationPage: 'registration/visitor' },
    },
  };
}
