/** The demo content: an event that runs today, a private one, and the website that lists both. */
import type { DemoOptions, Platform } from '../model.ts';
import { Calendar } from './calendar.ts';
import { customerId, tenantId } from './eventDetail.ts';
import { fair } from './fair.ts';
import { Media } from './media.ts';
import { council } from './nightCouncil.ts';
import { accounts } from './people.ts';
import { website } from './rootWebsite.ts';

export function createDemoPlatform(options: DemoOptions): Platform {
  const calendar = new Calendar(options.today ?? new Date());
  const media = new Media(options.baseUrl);
  const events = [fair(options, calendar, media), council(options, calendar, media)];
  return {
    customerId,
    tenants: [tenantId],
    events,
    websites: [website(events, calendar, media)],
    accounts,
    media: media.files,
  };
}
