/** The user's own space. */
import type { DemoFeature } from '../feature.ts';
import { action, bloc, type Config, content, page } from '../templates/parts.ts';
import { hasModule, textStandIn } from '../templates/standIns.ts';
import { bag } from '../text.ts';
import { profileFormId } from './profile.ts';

const title = bag('My space', 'Mon espace');

const properties = {
  profile: {
    enabled: true,
    modules: [
      {
        type: 'userprofile',
        formTemplateId: profileFormId,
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
};

const standIn = textStandIn(
  'me',
  title,
  bag(
    '<p>Your profile, your contacts and your agenda.</p>',
    '<p>Votre profil, vos contacts et votre agenda.</p>',
  ),
  [
    action(bag('My contacts', 'Mes contacts'), { target: 'contacts' }),
    action(bag('Discussions', 'Discussions'), { target: 'discussionthread' }),
    action(bag('My profile', 'Mon profil'), { target: 'userprofile' }),
  ],
);

// The menu and the networking wizard read the content's settings even while it is disabled.
function me(): Config {
  const disabled = !hasModule('MySpaceBloc');
  const mySpace = bloc('myspace', [content('myspace-content', 'myspace', properties)], { disabled });
  return page(title, [mySpace, ...(disabled ? standIn : [])]);
}

export const feature: DemoFeature = {
  // The second event has no such page, so its links lead to the older pages.
  main: () => ({
    pages: { me: me() },
  }),
};
