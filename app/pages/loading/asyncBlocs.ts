/*
 * Maps bloc types to the feature modules that register them, and lists the types that need a
 * signed-in, registered user. loadAsyncBloc looks a type up in `asyncBlocs` and either loads the
 * named module or dispatches the function found there, while mayLoadBloc reads
 * `asyncBlocsConditions`. modulesOfTemplates uses the first table too, to find files to prefetch,
 * and passes over functions because they name no module. Several types can share a module, and a
 * type without a condition may load for any user.
 */
import type { AppThunk } from '#app/types/state.ts';

/**
 * Dispatched in place of loadModule. What it resolves with is ignored, but the bloc type must be
 * in the catalog by then, or loadAsyncBloc rejects.
 */
type BlocLoader = AppThunk<Promise<unknown>>;

/** The feature module that registers each type of bloc, or a function that loads the type. */
export const asyncBlocs: Record<string, string | BlocLoader | undefined> = {
  teaserevents: 'module.rootwebsite',
  allsessions: 'module.sessions.old',
  teasersessions: 'module.commonteasers',
  sessionslist: 'module.sessions',
  recommendedsessions: 'module.sessions',
  teasersessionmessages: 'module.sessions',
  sendsessionmessage: 'module.sessions',
  teasersessionsbydays: 'module.commonteasers',
  teasercontacts: 'module.networkingteasers',
  myevent: 'module.networkingteasers',
  teaserexhibitoraccounts: 'module.networkingteasers',
  allattendees: 'module.networking.old',
  attendeeslist: 'module.networking',
  contacts: 'module.networking.old',
  discussionthread: 'module.networking.old',
  userprofile: 'module.networking.old',
  userprofiledetail: 'module.networking.old',
  userfavoritethemes: 'module.networking.old',
  teasereventthemes: 'module.eventthemes',
  menueventthemes: 'module.eventthemes',
  teasereventmessages: 'module.eventmessages.teaser',
  sendeventmessage: 'module.eventmessages.teaser',
  alleventmessages: 'module.eventmessages.old',
  eventmessageslist: 'module.eventmessages',
  teaserspeakers: 'module.commonteasers',
  allspeakers: 'module.speakers.old',
  speakerslist: 'module.speakers',
  teaserexhibitors: 'module.commonteasers',
  allexhibitors: 'module.exhibitors.old',
  exhibitorslist: 'module.exhibitors',
  teasersurvey: 'module.surveys.teaser',
  survey: 'module.surveys',
  multistepregistration: 'module.registration',
  teaserlogin: 'module.user',
  teaserlivesession: 'module.livesessionteaser',
  agenda: 'module.agenda',
  myagenda: 'module.agenda',
  eventagenda: 'module.eventagenda',
  eventmessageswall: 'module.eventmessageswall',
  teasersearch: 'module.searchteaser',
  globalsearch: 'module.search',
  onboarding: 'module.control.onboarding',
  picturegallery: 'module.control.picturegallery',
  video: 'module.control.video',
  partnerworkspaceteaser: 'module.control.partnerworkspaceteaser',
  plugin: 'module.control.plugin',
  qrcode: 'module.control.qrcode',
  addapptohomescreen: 'module.control.addapptohomescreen',
  linkstoolbar: 'module.control.linkstoolbar',
  entitytags: 'module.control.entitytags',
};

/**
 * mayLoadBloc hands both flags to displayContent together with the user.
 */
interface BlocCondition {
  mustBeLogged: boolean;
  mustBeRegistered: boolean;
}

/**
 * The entries below share this one object, so a change to it applies to all of them.
 */
const forRegistered: BlocCondition = { mustBeLogged: true, mustBeRegistered: true };

/** Bloc types whose module is only loaded for signed-in, registered users. */
export const asyncBlocsConditions: Record<string, BlocCondition | undefined> = {
  myevent: forRegistered,
  allattendees: forRegistered,
  attendeeslist: forRegistered,
  contacts: forRegistered,
  discussionthread: forRegistered,
};
