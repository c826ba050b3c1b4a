/** How one session, speaker, exhibitor, theme, message or card looks wherever it is listed. */
import { themes } from '../themes.ts';
import { background, type Config, field, group, image, node, shown } from './parts.ts';

/** The same in both languages, as the texts of the practical pages write times. */
export const timeFormat = 'H:mm';

const tones = themes
  .map(({ key, colour, tint }) => `##contentid .theme-${key} { --tone: ${colour}; --tint: ${tint}; }`)
  .join('\n');

const wide = { default: 'col1', S: 'col2', L: 'col3' };
const portraits = { default: 'col2', XS: 'col3', S: 'col4', M: 'col5' };

/** Lists of one day say the day once, in their title; elsewhere each session says its own. */
const session = (withDay: boolean): Config => ({
  itemsLayout: { default: 'col1', M: 'col2' },
  itemsAlign: 'left',
  template: group(
    'div',
    'session',
    [
      group('div', 'session-when', [
        ...(withDay ? [shown('span', 'session-day', 'timeslots[0].startDate', { dateFormat: 'ddd D' })] : []),
        shown('strong', 'session-start', 'timeslots[0].startDate', { dateFormat: timeFormat }),
        shown('span', 'session-room', 'timeslots[0].room.name'),
      ]),
      group('div', 'session-what', [
        shown('span', 'session-kicker', 'kicker'),
        node('h3', 'session-title', { fields: [field('title')] }),
        shown('p', 'session-byline', 'byline'),
      ]),
    ],
    { dynamicClasses: [{ name: 'theme', prefix: 'theme-' }] },
  ),
  customCSS: `${tones}
##contentid .velmar-item { display: flex; }
##contentid .session { flex: 1; display: flex; min-height: 112px; overflow: hidden; border-radius: 14px; background: #fff; color: #17181c; text-align: left; text-decoration: none; box-shadow: 0 1px 2px rgba(23, 24, 28, .08); transition: box-shadow .2s, transform .2s; }
##contentid a.session:hover { transform: translateY(-2px); box-shadow: 0 8px 22px rgba(23, 24, 28, .12); }
##contentid .session-when { flex: 0 0 clamp(100px, 5rem, 34%); min-width: 0; display: flex; flex-direction: column; gap: 3px; padding: 16px 8px 16px 14px; box-sizing: border-box; background: var(--tint); }
##contentid .session-start { font-size: 1.0625rem; line-height: 1.25; font-weight: 900; white-space: nowrap; }
##contentid .session-day { font-size: .8125rem; font-weight: 700; color: var(--tone); }
##contentid .session-day::first-letter { text-transform: uppercase; }
##contentid .session-room { font-size: .8125rem; line-height: 1.3; }
##contentid .session-what { flex: 1; min-width: 0; padding: 15px 16px 16px; }
##contentid .session-kicker { display: block; margin-bottom: 4px; font-size: .8125rem; font-weight: 700; color: var(--tone); }
##contentid .session-title { margin: 0; font-size: 1.125rem; line-height: 1.28; font-weight: 900; text-wrap: balance; }
##contentid .session-byline { margin: 6px 0 0; font-size: .875rem; line-height: 1.35; color: #5a5f6b; }`,
});

const speakeritem: Config = {
  itemsLayout: portraits,
  itemsAlign: 'left',
  template: group('div', 'speaker', [
    background('speaker-photo', 'photo'),
    group('h3', 'speaker-name', [node('span', '', { fields: [field('firstname'), field('lastname')] })]),
    shown('p', 'speaker-job', 'jobTitle'),
    shown('p', 'speaker-company', 'company'),
  ]),
  customCSS: `##contentid .speaker { display: block; height: 100%; padding-bottom: 12px; border-radius: 14px; color: inherit; text-align: left; text-decoration: none; }
##contentid .speaker-photo { aspect-ratio: 1; border-radius: 14px; background-color: #ece8de; background-size: cover; background-position: center; transition: transform .25s; }
##contentid a.speaker:hover .speaker-photo { transform: scale(1.02); }
##contentid .speaker-name { margin: 12px 0 2px; font-size: 1.0625rem; line-height: 1.25; font-weight: 900; }
##contentid .speaker-job, ##contentid .speaker-company { margin: 0; font-size: .875rem; line-height: 1.35; opacity: .78; }`,
};

const exhibitoritem: Config = {
  itemsLayout: { default: 'col1', XS: 'col2', M: 'col3' },
  itemsAlign: 'left',
  template: group('div', 'exhibitor', [
    group('div', 'exhibitor-logo', [image('', 'logo.url')]),
    group('div', 'exhibitor-about', [
      node('h3', 'exhibitor-name', { fields: [field('name')] }),
      shown('p', 'exhibitor-tagline', 'tagline'),
    ]),
    shown('span', 'exhibitor-stand', 'stand'),
  ]),
  customCSS: `##contentid .velmar-item { display: flex; }
##contentid .exhibitor { position: relative; flex: 1; display: flex; flex-direction: column; overflow: hidden; border-radius: 14px; background: #fff; color: #17181c; text-align: left; text-decoration: none; box-shadow: 0 1px 2px rgba(23, 24, 28, .08); transition: box-shadow .2s, transform .2s; }
##contentid a.exhibitor:hover { transform: translateY(-2px); box-shadow: 0 8px 22px rgba(23, 24, 28, .12); }
##contentid .exhibitor-logo { display: flex; align-items: center; justify-content: center; height: 116px; padding: 0 24px; border-bottom: 1px solid #efeae0; }
##contentid .exhibitor-logo img { max-width: 100%; height: 62px; object-fit: contain; }
##contentid .exhibitor-about { padding: 14px 16px 16px; }
##contentid .exhibitor-name { margin: 0; font-size: 1rem; line-height: 1.3; font-weight: 900; }
##contentid .exhibitor-tagline { margin: 3px 0 0; font-size: .875rem; line-height: 1.4; color: #5a5f6b; }
##contentid .exhibitor-stand { position: absolute; top: 10px; right: 10px; padding: 2px 8px; border-radius: 999px; background: #ece8de; color: #17181c; font-size: .8125rem; font-weight: 700; }`,
};

/** The partners' logos side by side, without a word. */
const partnerlogo: Config = {
  itemsLayout: { default: 'col3' },
  itemsAlign: 'left',
  template: group('div', 'partner', [image('', 'logo.url', 'name')]),
  customCSS: `##contentid .partner { display: flex; align-items: center; justify-content: center; height: clamp(76px, 11vw, 124px); padding: 0 8%; border-radius: 14px; background: #f7f5f0; transition: transform .2s; }
##contentid a.partner:hover { transform: translateY(-2px); }
##contentid .partner img { max-width: 100%; height: clamp(36px, 5.5vw, 62px); object-fit: contain; }`,
};

const eventthemeitem: Config = {
  itemsLayout: { default: 'col2', S: 'col3' },
  itemsAlign: 'left',
  template: group(
    'div',
    'eventtheme',
    [
      background('eventtheme-picture', 'picture'),
      node('h3', 'eventtheme-title', { fields: [field('title')] }),
      shown('p', 'eventtheme-text', 'description'),
    ],
    { dynamicClasses: [{ name: 'key', prefix: 'theme-' }] },
  ),
  customCSS: `${tones}
##contentid .velmar-item { display: flex; }
##contentid .eventtheme { flex: 1; overflow: hidden; border-radius: 14px; background: var(--tint); color: #17181c; text-align: left; text-decoration: none; transition: transform .2s; }
##contentid a.eventtheme:hover { transform: translateY(-2px); }
##contentid .eventtheme-picture { aspect-ratio: 5 / 3; background-size: cover; background-position: center bottom; }
##contentid .eventtheme-title { margin: 16px 18px 4px; font-size: 1.1875rem; line-height: 1.25; font-weight: 900; color: var(--tone); }
##contentid .eventtheme-text { margin: 0 18px 20px; font-size: .9375rem; line-height: 1.45; }
@media (max-width: 640px) { ##contentid .eventtheme-title { margin: 12px 12px 14px; font-size: 1rem; } ##contentid .eventtheme-text { display: none; } }`,
};

const eventmessageitem: Config = {
  itemsLayout: { default: 'col1', S: 'col2', L: 'col3' },
  itemsAlign: 'left',
  template: group('div', 'message', [
    background('message-photo', 'person.photo'),
    group('div', 'message-body', [
      node('strong', 'message-author', { fields: [field('person.firstname'), field('person.lastname')] }),
      node('span', 'message-date', {
        fields: [field('messageDate', { dateFormat: `ddd ${timeFormat}` })],
      }),
      node('p', 'message-text', { fields: [field('text')] }),
    ]),
  ]),
  customCSS: `##contentid .velmar-item { display: flex; }
##contentid .message { flex: 1; display: flex; gap: 12px; padding: 16px; border-radius: 14px; background: #fff; color: #17181c; text-align: left; }
##contentid .message-photo { flex: 0 0 44px; height: 44px; border-radius: 50%; background-color: #ece8de; background-size: cover; }
##contentid .message-author { font-size: .9375rem; font-weight: 900; }
##contentid .message-date { margin-left: 8px; font-size: .8125rem; color: #5a5f6b; }
##contentid .message-text { margin: 4px 0 0; font-size: 1rem; line-height: 1.45; }`,
};

const card: Config = {
  itemsLayout: wide,
  itemsAlign: 'left',
  template: group('div', 'infocard', [
    node('i', 'infocard-icon', { dynamicClasses: [{ name: 'icon', prefix: 'velmar-' }], showIf: ['icon'] }),
    node('h3', 'infocard-title', { fields: [field('title')] }),
    shown('p', 'infocard-text', 'text'),
  ]),
  customCSS: `##contentid .velmar-item { display: flex; }
##contentid .infocard { flex: 1; padding: 20px; border-radius: 14px; background: #fff; color: #17181c; text-align: left; text-decoration: none; box-shadow: 0 1px 2px rgba(23, 24, 28, .08); }
##contentid .infocard-icon { font-size: 1.625rem; color: ##accentbg; }
##contentid .infocard-title { margin: 10px 0 4px; font-size: 1.125rem; font-weight: 900; }
##contentid .infocard-text { margin: 0; font-size: .9375rem; line-height: 1.45; color: #5a5f6b; }`,
};

export const itemTemplates: Record<string, Config> = {
  sessionitem: session(true),
  sessionofday: session(false),
  speakeritem,
  exhibitoritem,
  partnerlogo,
  eventthemeitem,
  eventmessageitem,
  card,
};
