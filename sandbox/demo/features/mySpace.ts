/** The user's own space. */
import type { DemoFeature } from '../feature.ts';
import { longDate } from '../templates/items.ts';
import { action, bloc, content, page } from '../templates/parts.ts';
import { bag } from '../text.ts';
import { profileFormId } from './profile.ts';
import { speakerModules } from './speakerSpace.ts';

/**
 * Builds the "My space" page of the main event from one content item whose settings gather the
 * profile, networking, messages and agenda parts. The constants are plain data, assembled once
 * when the module loads, and none of them depends on an event. The profile takes its form id and
 * its speaker modules from sibling features, so changes there show up here as well. The page
 * reaches the demo through the feature's main function alone.
 */
const shownFields = ['firstname', 'lastname', 'company', 'jobTitle', 'sector', 'spokenLanguages'];

const speakerLounge = bag(
  '<p><strong>Speakers’ lounge.</strong> Coffee, a quiet desk and someone to check your slides, from 8:00 behind the welcome desk.</p>',
  '<p><strong>Salon des intervenants.</strong> Du café, un bureau au calme et quelqu’un pour vérifier vos diapositives, dès 8 h derrière l’accueil.</p>',
);

/**
 * The user's fields are the photo, without a label, followed by shownFields in their order, each
 * turned into an object such as { key: 'firstname' }. The lounge text is limited to the speaker
 * kind by allowedKinds, whereas speakermodules is a separate list beside the general modules.
 */
const profile = {
  enabled: true,
  modules: [
    {
      type: 'userprofile',
      formTemplateId: profileFormId,
      fields: [{ key: 'photo', nolabel: true }, ...shownFields.map((key) => ({ key }))],
    },
    { type: 'html', allowedKinds: ['speaker'], html: speakerLounge },
    { type: 'qrcode' },
    { type: 'networking' },
    { type: 'notifspreferences' },
    { type: 'unregister' },
  ],
  speakermodules: speakerModules,
};

const messages = { enabled: true, selectedDiscussionTheme: 'primarycolorbloc' };

const networking = { enabled: true, showMeetings: true, contactTemplate: 'contactitem' };

const agenda = {
  enabled: true,
  usePaging: true,
  dateFormat: longDate,
  sessions: {
    template: 'agendaitem',
    actions: [
      action(bag('Day by day', 'Jour par jour'), { target: 'eventagenda' }),
      action(bag('Search my agenda', 'Chercher dans mon agenda'), { target: 'agenda' }),
    ],
  },
  exhibitors: { template: 'exhibitoritem' },
};

const mySpace = content('myspace-content', 'myspace', {
  profile,
  networking,
  messages,
  agenda,
  itemsLayout: { default: 'col1', XS: 'col2' },
});

export const feature: DemoFeature = {
  // The second event has no such page, so its links lead to the older pages.
  main: () => ({
    pages: { me: page(bag('My space', 'Mon espace'), [bloc('myspace', [mySpace], { fullsize: true })]) },
  }),
};
