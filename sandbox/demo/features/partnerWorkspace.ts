/** The exhibitors' workspace and their default lead form. */
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField } from '../fields.ts';
import { type Config, forExhibitors, menuEntry, page } from '../templates/parts.ts';
import { teaser } from '../templates/teasers.ts';
import { bag } from '../text.ts';

/**
 * Adds a page for choosing a workspace, a footer entry that leads to it, the switches for
 * exhibitor functions and the fields filled in when a lead is scanned. The footer entry and the
 * switches depend on whether the event has exhibitors, while the page and the fields are added
 * either way.
 */
const title = bag('Exhibitor workspace', 'Espace exposant');

/**
 * The target must stay equal to the key under pages in the feature.
 */
const entry = menuEntry(title, 'store', { target: 'partner-workspace' }, forExhibitors);

/** The choice between workspaces has the cards of the exhibitors, without their star for favourites. */
const partnerWorkspace = page(title, [
  teaser(
    'workspaces',
    'partnerworkspaceteaser',
    title,
    {},
    {
      customCSS:
        '##contentid .exhibitor-foot { display: none; } ##contentid .exhibitor-about { padding-bottom: 16px; }',
    },
  ),
]);

/**
 * One test drives five switches: with no exhibitors they are false, while allowRegisteredScan
 * stays true. The footer entry repeats this test, so change both together.
 */
function configuration({ exhibitors }: DemoEvent): Config {
  const enabled = exhibitors.length > 0;
  return {
    exhibitors: {
      useExhibitorCockpit: enabled,
      allowExhibitorScan: enabled,
      allowExhibitorStaff: enabled,
      attendeeToPartnerNetworking: { enabled },
      businessMeetingConfig: { enabled },
    },
    registered: { allowRegisteredScan: true },
  };
}

export const feature: DemoFeature = {
  both: (event) => ({
    pages: { 'partner-workspace': partnerWorkspace },
    menuEntries: {
      pagefooter: event.exhibitors.length > 0 ? [[95, entry]] : [],
    },
    configuration: configuration(event),
    fields: {
      ExhibitorScan: [
        defineField('interest', 'selectlist', bag('Interest', 'Intérêt'), {
          values: {
            curious: bag('Just looking', 'Par curiosité'),
            project: bag('Has a project', 'A un projet'),
            order: bag('Wants to order', 'Souhaite commander'),
          },
        }),
        defineField('notes', 'multilinetext', bag('Notes', 'Notes')),
      ],
    },
  }),
};
