/*
 * Builds the record, the event ids and the templates of a website that stands above the given
 * events. The branding is created first, because the menus need its white logo and the templates
 * take all of it.
 */
import type { EventData, WebsiteData } from '../model.ts';
import { createBranding, riverBlue } from './branding.ts';
import type { Calendar } from './calendar.ts';
import { customerId, tenantId } from './eventDetail.ts';
import type { Media } from './media.ts';
import { day, town } from './pictures/town.ts';
import { guid } from './random.ts';
import { websiteMenus } from './templates/menus.ts';
import { websiteTemplates } from './templates/website.ts';
import { same } from './text.ts';

export function website(events: EventData[], calendar: Calendar, media: Media): WebsiteData {
  const title = same('Rive Neuve');
  const branding = createBranding(riverBlue, media);
  // In the templates, branding is spread after title and picture, so a key of the same name in it
  // would replace them, whereas menus comes later and wins.
  return {
    record: {
      id: guid('website'),
      customerId,
      authTenantId: tenantId,
      title,
      configuration: {
        global: { defaultLanguage: 'en', supportedLanguages: ['en', 'fr'] },
        cookiesWarning: { enabled: false },
        companion: { cookiesWarning: { enabled: false } },
      },
    },
    eventIds: events.map(({ detail }) => detail.id),
    templates: websiteTemplates(calendar.at(-30), {
      title,
      picture: media.add('town.svg', () => town(day)),
      ...branding,
      menus: websiteMenus(branding.whiteLogo),
    }),
  };
}
