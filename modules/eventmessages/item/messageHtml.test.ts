// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { EventMessage } from '#app/types/records.ts';
import { getMessageHtml } from './messageHtml.ts';

/**
 * The metadata is a JSON string, as `readTweetEntities` parses it itself.
 */
const tweet = (text: string, entities: object) => ({
  text,
  source: 'Twitter',
  sourceMetadata: JSON.stringify({ entities }),
});
/**
 * Inserts its arguments as they are, so cases with special characters must pass them already
 * escaped. `more` takes further attributes, such as a title.
 */
const link = (href: string, text: string, more = '') =>
  `<a href="${href}" target="_blank" rel="noopener"${more}>${text}</a>`;
const media = (src: string) => `<div class="media"><img src="${src}" alt="" loading="lazy"></div>`;
const ann = link('https://twitter.com/ann', '@ann');

it.each<[string, Partial<EventMessage>, string]>([
  [
    'the thumbnail of a picture',
    { text: 'I <3 it', picture: { url: 'big', thumbUrl: 'small' } },
    `I &lt;3 it${media('small')}`,
  ],
  [
    'emphasis, but nothing that runs or covers the page',
    {
      text: '<b style="position:fixed" class="splash">Hi</b><img src=x onerror=alert(1)><style>*{}</style><a href="javascript:x">!</a>',
    },
    '<b>Hi</b><a>!</a>',
  ],
  ['all of a text with a stray "<"', { text: 'if a<b then <i>go</i>' }, 'if a&lt;b then <i>go</i>'],
  [
    'a link that opens beside the app',
    { text: '<a href="https://x.test">x</a>' },
    link('https://x.test', 'x'),
  ],
  [
    'a mention after an emoji',
    tweet('😀 @ann!', { user_mentions: [{ start: 2, end: 6, screen_name: 'ann' }] }),
    `😀 ${ann}!`,
  ],
  [
    'a span named in both spellings once',
    tweet('@ann', {
      userMentionEntities: [{ start: 0, end: 4, screenName: 'ann' }],
      user_mentions: [{ start: 0, end: 4, screen_name: 'ann' }],
    }),
    ann,
  ],
  [
    'entities in text order, and only photos among the media',
    tweet('#go url pic vid', {
      media: [
        { start: 8, end: 11, type: 'photo', media_url_https: 'p"' },
        { start: 12, end: 15, type: 'video', media_url_https: 'v' },
      ],
      urlEntities: [{ start: 4, end: 7, url: 'https://t.test', displayUrl: '<t>' }],
      hashtags: [{ start: 0, end: 3, text: 'go' }],
    }),
    `${link('https://twitter.com/hashtag/go?src=hash', '#go')} ${link('https://t.test', '&lt;t&gt;', ' title="&lt;t&gt;"')} ${media('p&quot;')} vid`,
  ],
  [
    'the bare text of a tweet with bad metadata',
    { text: 'Hi', source: 'Twitter', sourceMetadata: '{', picture: { url: 'x' } },
    'Hi',
  ],
])('renders %s', (_name, message, html) => {
  // The id is only there to complete the record; it has no effect on the HTML.
  expect(getMessageHtml({ id: 'm', ...message })).toBe(html);
});
