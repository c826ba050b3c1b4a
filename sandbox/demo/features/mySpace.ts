/** The user's own space. */
import type { DemoFeature } from '../feature.ts';
import { type Config, page } from '../templates/parts.ts';
import { blocOrStandIn, textStandIn, toProgramme } from '../templates/standIns.ts';
import { bag } from '../text.ts';

const me = (): Config =>
  page(
    bag('My space', 'Mon espace'),
    blocOrStandIn(
      'module.me',
      'myspace',
      {
        profile: {
          enabled: true,
          modules: [
            {
              type: 'userprofile',
              fields: ['firstname', 'lastname', 'company', 'jobTitle', 'photo'].map((key) => ({ key })),
            },
            { type: 'qrcode' },
            { type: 'networking' },
            { type: 'notifspreferences' },
            { type: 'unregister' },
          ],
          speakermodules: [{ type: 'speakersessions', showRegistered: true }, { type: 'speakerdocs' }],
        },
        networking: { enabled: true, showMeetings: true },
        messages: { enabled: true },
        agenda: { enabled: true },
      },
      () =>
        textStandIn(
          'me',
          bag('My space', 'Mon espace'),
          bag(
            '<p>Your profile, your contacts and your agenda.</p>',
            '<p>Votre profil, vos contacts et votre agenda.</p>',
          ),
          [toProgramme],
        ),
    ),
  );

export const feature: DemoFeature = {
  both: () => ({
    pages: { me: me() },
  }),
};
