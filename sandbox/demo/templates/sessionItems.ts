/** The item templates of sessions, of their days and of their questions. */
import { cardLink, cardLinkStyle, shortDate, themeColourStyles, timeFormat } from './items.ts';
import { type Config, field, group, image, type Node, node, optionalField } from './parts.ts';

/**
 * Describes how sessions, days and questions look in lists, as item templates that pair a tree of
 * nodes with its own style sheet. The small list item and the larger card both come from
 * `session`, which lays out a column for time and place and leaves the other column to its caller.
 * They also share sessionStyle, to which each appends its own rules, so a change there reaches
 * both. This path reads the first timeslot only, so further slots of a session do not show in the
 * column.
 */
const start = 'timeslots[0].startDate';

/**
 * The rules read --tint and --tone but do not set them. Links other than the card link get z-index
 * 1 to lie above it, and `isolation` keeps that order inside the card. The time column is 5rem
 * wide within bounds: at a root size of 16px that is 80px, so the minimum of 100px applies; at
 * 24px it is 120px, unless 34% of the card is less. The media query must stay after the rules it
 * overrides, because its selectors are no more specific than theirs.
 */
const sessionStyle = `${themeColourStyles}
${cardLinkStyle}
##contentid .velmar-item { display: flex; }
##contentid .session { position: relative; isolation: isolate; flex: 1; display: flex; min-width: 0; min-height: 112px; overflow: hidden; border-radius: 14px; background: #fff; color: #17181c; text-align: left; box-shadow: 0 1px 2px rgba(23, 24, 28, .08); transition: box-shadow .2s; }
##contentid .session a:not(.card-link) { position: relative; z-index: 1; }
##contentid .session:hover { box-shadow: 0 8px 22px rgba(23, 24, 28, .12); }
##contentid .session-when { flex: 0 0 clamp(100px, 5rem, 34%); min-width: 0; display: flex; flex-direction: column; gap: 3px; padding: 16px 8px 16px 14px; box-sizing: border-box; background: var(--tint); }
##contentid .session-start { font-size: 1.0625rem; line-height: 1.25; font-weight: 900; }
##contentid .session-day { font-size: .8125rem; font-weight: 700; color: var(--tone); }
##contentid .session-day::first-letter { text-transform: uppercase; }
##contentid .session-room { font-size: .8125rem; line-height: 1.3; }
##contentid .session-what { flex: 1; min-width: 0; display: flex; flex-direction: column; padding: 15px 12px 12px 16px; }
##contentid .session-kicker { display: block; margin-bottom: 4px; font-size: .8125rem; font-weight: 700; color: var(--tone); }
##contentid .session-title { margin: 0; font-size: 1.125rem; line-height: 1.28; font-weight: 900; text-wrap: balance; }
##contentid .session-foot { flex: 1; display: flex; align-items: flex-start; gap: 8px; margin-top: 6px; }
##contentid .sessionitemspeakers { flex: 1; min-width: 0; gap: 0 4px; font-size: .875rem; line-height: 1.35; color: #5a5f6b; }
##contentid .sessionitemactions { flex: none; align-self: flex-end; flex-wrap: nowrap; margin-left: auto; }
##contentid .favaction:disabled.checked { display: none; }
@media (max-width: 360px) { ##contentid .session-when { flex-basis: 84px; padding-inline: 12px 4px; } ##contentid .session-what { padding-inline: 12px 8px; } }`;

/**
 * Serves as the speaker's name in both the list item and the card. Both parts are fields of one
 * span, so they form a single text.
 */
const speakerName = node('span', '', { fields: [field('firstname'), field('lastname')] });
/**
 * The heading wraps the card link, so the session's title is the text of that link in both
 * layouts.
 */
const title = group('h3', 'session-title', [cardLink('title')]);
/**
 * Shared by both layouts, which place it last in the foot; the style sheet pushes it to the lower
 * right corner.
 */
const agendaButton = node('sessionitemaction', '', {
  properties: { favorite: { velmarIcon: 'velmar-plus' } },
});

/**
 * `about` fills the right column, while the left one is the same for all callers apart from the
 * day. Every line on the left is an optionalField, so a session without a room or opening hours
 * leaves no gap. With `withDay` the column starts with the date, then the time; without it, the
 * time comes first. The opening hours reuse the class of the day and so take its colour and
 * capital letter. The item's `theme` property is paired with the prefix "theme-" for a dynamic
 * class.
 */
const session = (withDay: boolean, about: Node[]): Node =>
  group(
    'div',
    'session card',
    [
      group('div', 'session-when', [
        ...(withDay ? [optionalField('span', 'session-day', start, { dateFormat: shortDate })] : []),
        optionalField('strong', 'session-start', start, { dateFormat: timeFormat }),
        optionalField('span', 'session-room', 'timeslots[0].room.name'),
        optionalField('span', 'session-day', 'openingHours'),
      ]),
      group('div', 'session-what', about),
    ],
    {
      dynamicClasses: [{ name: 'theme', prefix: 'theme-' }],
      doNotApplyLink: true,
      allowexporttocalendar: true,
    },
  );

/** Lists of a single day name the day in their title, so their items leave it out. */
export const sessionItem = (withDay: boolean): Config => ({
  itemsLayout: { default: 'col1', M: 'col2' },
  itemsAlign: 'left',
  template: session(withDay, [
    optionalField('span', 'session-kicker', 'kicker'),
    title,
    group('div', 'session-foot', [
      node('sessionitemspeakers', '', { properties: { maxItems: 3 }, config: { template: speakerName } }),
      agendaButton,
    ]),
  ]),
  customCSS: `${sessionStyle}
##contentid .sessionspeakeritem:not(:last-child)::after { content: ","; }`,
});

/** A larger item, whose speakers, themes and exhibitors are links of their own. */
export const sessionCard: Config = {
  itemsLayout: { default: 'col1', M: 'col2' },
  itemsAlign: 'left',
  template: session(true, [
    node('sessionitemeventthemes', ''),
    title,
    node('sessionitemspeakers', ''),
    group('div', 'session-foot', [node('sessionitemexhibitors', ''), agendaButton]),
  ]),
  speakertemplate: group('div', '', [image('', 'photo.url'), speakerName]),
  eventthemetemplate: node('div', '', { fields: [field('title')] }),
  exhibitortemplate: group('div', '', [image('', 'logo.url', 'name')]),
  customCSS: `${sessionStyle}
##contentid .session-foot { flex-wrap: wrap; align-items: center; align-content: flex-end; }
##contentid :is(.sessioneventthemeitem, .sessionspeakeritem, .sessionexhibitoritem) { display: flex; align-items: center; gap: 6px; min-height: 28px; }
##contentid a:is(.sessioneventthemeitem, .sessionspeakeritem):hover { text-decoration: underline; }
##contentid .sessioneventthemeitem { margin-top: -4px; font-size: .8125rem; font-weight: 700; color: var(--tone); }
##contentid .sessionitemspeakers { flex: none; gap: 4px 14px; margin-top: 10px; }
##contentid .sessionspeakeritem img { width: 28px; height: 28px; border-radius: 50%; }
##contentid .sessionexhibitoritem img { width: 96px; height: 30px; object-fit: contain; object-position: left; }`,
};

/**
 * Refers to the card by name rather than by object, so a list keeps working when the config under
 * 'sessioncard' is exchanged, as plainTemplates does. The three flags go with the speakers, themes
 * and exhibitors that sessionCard shows.
 */
export const sessionCardProperties: Config = {
  template: 'sessioncard',
  templateProperties: { canClickSpeakers: true, canClickEventThemes: true, canClickExhibitors: true },
};

/**
 * The flex column also makes the date span a block, which ::first-letter needs to capitalise the
 * weekday or month. The date is dimmed by opacity instead of a colour, so it follows the text
 * colour of whatever bloc surrounds it.
 */
export const dayItem: Config = {
  template: group('div', 'day', [
    node('strong', 'day-label', { fields: [field('label')] }),
    node('span', 'day-date', { fields: [field('date', { dateFormat: shortDate })] }),
  ]),
  customCSS: `##contentid .day { display: flex; flex-direction: column; text-align: left; }
##contentid .day-label { font-size: 1.125rem; font-weight: 900; }
##contentid .day-date { font-size: .875rem; opacity: .78; }
##contentid .day-date::first-letter { text-transform: uppercase; }`,
};

/**
 * The text keeps the line breaks its author typed, and a long word or address breaks instead of
 * widening the card; `min-width: 0` on the text column lets it shrink beside the action. At a root
 * size of 16px the list is at most 680px wide: 672px plus 8px.
 */
export const messageItem: Config = {
  itemsLayout: { default: 'col1' },
  itemsAlign: 'left',
  template: group('div', 'question card', [
    group('div', 'question-what', [
      node('p', 'question-text', { fields: [field('text')] }),
      node('p', 'question-author', { fields: [field('person.firstname'), field('person.lastname')] }),
    ]),
    node('sessionmessageitemaction', ''),
  ]),
  customCSS: `##contentid .velmar-items { max-width: calc(42rem + 8px); }
##contentid .question { display: flex; align-items: center; gap: 12px; padding: 14px 12px 14px 16px; border-radius: 14px; background: #fff; color: #17181c; text-align: left; box-shadow: 0 1px 2px rgba(23, 24, 28, .08); }
##contentid .question-what { flex: 1; min-width: 0; }
##contentid .question-text { white-space: pre-line; overflow-wrap: anywhere; }
##contentid .question-author { margin: 2px 0 0; font-size: .875rem; color: #5a5f6b; }`,
};
