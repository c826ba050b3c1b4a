/** The event's agenda and the user's own. */
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { type Config, page, titled } from '../templates/parts.ts';
import { blocOrStandIn, programmeByDay, textStandIn, toProgramme } from '../templates/standIns.ts';
import { bag } from '../text.ts';

const eventagenda = (event: DemoEvent): Config =>
  page(
    bag('Agenda', 'Agenda'),
    blocOrStandIn(
      'module.eventagenda',
      'eventagenda',
      { tinyUrl: 'event-agenda', dayFormat: 'dddd D MMMM' },
      () => programmeByDay(event, { itemsDisplayMode: 'timeline', className: 'alternate' }),
      titled(bag('Agenda', 'Agenda')),
    ),
  );

const agenda = (): Config =>
  page(
    bag('My agenda', 'Mon agenda'),
    blocOrStandIn(
      'module.agenda',
      'myagenda',
      { template: 'sessionitem' },
      () =>
        textStandIn(
          'agenda',
          bag('My agenda', 'Mon agenda'),
          bag(
            '<p>Your sessions and meetings, day by day. Choose what you would like to see from the programme.</p>',
            '<p>Vos sessions et vos rendez-vous, jour après jour. Choisissez dans le programme ce que vous aimeriez voir.</p>',
          ),
          [toProgramme],
        ),
      titled(bag('My agenda', 'Mon agenda')),
    ),
  );

export const feature: DemoFeature = {
  both: (event) => ({
    pages: { eventagenda: eventagenda(event), agenda: agenda() },
    configTemplates: { 'event-agenda': { days: [] } },
  }),
};
