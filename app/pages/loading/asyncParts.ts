/** The item-template parts that each feature module registers. */
export const asyncParts: Record<string, string[]> = {
  'module.picturegalleryitem': ['picturegallery'],
  'module.mapwize': ['showonmap'],
  'module.commonteasers': [
    'entityactions.session',
    'sessionitemaction',
    'sessionitemspeakers',
    'sessionitemeventthemes',
    'sessionitemexhibitors',
    'sessionmessageitemaction',
    'exhibitoritemeventthemes',
    'exhibitoritemaction',
    'entityactions.exhibitor',
  ],
  'module.eventthemes': ['eventthemes', 'eventthemespreferenceskeys'],
  'module.networking': ['entityactions.person'],
  'module.networkingteasers': ['PersonPreferences', 'ContactItemActions'],
  'module.user': ['agendaitempersons', 'agendaitemactions'],
  'module.eventmessages.teaser': ['EventMessageItemAction', 'EventMessageText', 'entityactions.eventmessage'],
};
