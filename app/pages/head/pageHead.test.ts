// @vitest-environment jsdom
import { describe, expect, it } from 'vitest';
import { createI18nResource } from '#app/components/labels/texts.ts';
import { detail, template } from '#app/testing/fakeEvent.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { I18nState } from '#app/types/texts.ts';
import { getMicrodata, type MicrodataTemplate } from './microdata.ts';
import { getPageHead } from './pageHead.ts';
import { getShareData } from './shareData.ts';

/**
 * The current language differs from the default on purpose: the canonical link and the metas by
 * language must follow `en`, not `fr`.
 */
const texts = createI18nResource({ currentLanguageCode: 'en', defaultlng: 'fr' } as I18nState, []);

/**
 * Runs `getPageHead` on a small page and flattens each element to its attribute values, joined by
 * spaces. The expected lines therefore check the order of elements and attributes, but not tags or
 * attribute names.
 */
function headOf(
  metadata: OpenRecord,
  entity?: OpenRecord,
  more: { event?: OpenRecord; webmaster?: OpenRecord } = {},
) {
  // Holds what `getPageHead` reads when the page has a template; the cast below covers the rest of
  // `PageRecord`.
  const page = {
    tinyurl: 'sessiondetail',
    template: template('sessiondetail', { metadata }),
    context: { entity, entityid: entity?.id as string },
  };
  const { title, elements } = getPageHead({
    page: page as never,
    event: { ...detail, ...more.event },
    texts,
    webmasterConfiguration: more.webmaster,
  });
  return { title, lines: elements.map(({ attributes }) => Object.values(attributes).join(' ')) };
}

/**
 * Offers three kinds of value: a language bag, a plain string and a list.
 */
const session = { id: 's1', title: { en: 'The river' }, room: 'Nef', tags: ['a', 'b'] };

// A title that is set but empty ends in the app name, whereas a missing title leaves the choice to
// `dynamictitle`. The property `gone` doesn't exist and must not leave a double space between "The
// river" and "Nef".
describe('the title of a page', () => {
  it.each([
    ['the metadata title', { title: { en: 'Hello' } }, 'Hello'],
    ['the app name when the title is empty', { title: { en: '' } }, 'velmar'],
    [
      'its entity',
      { dynamictitle: [{ name: 'title' }, { name: 'gone' }, { name: 'room' }] },
      'The river Nef',
    ],
    ['nothing', {}, ''],
  ])('comes from %s', (_from, metadata, title) => {
    expect(headOf(metadata, session).title).toBe(title);
  });
});

describe('the head of a page', () => {
  // Has no trailing slash, so the expected links also depend on `getPublicUrl` adding one.
  const computedUrl = 'https://e.example/demo';
  const inLanguages = (defaultLanguage: string, ...supportedLanguages: string[]) => ({
    computedUrl,
    configuration: { global: { defaultLanguage, supportedLanguages } },
  });

  it('has canonical and alternate links for every language', () => {
    // `x-default` points to the default language `fr`, each supported language gets its own
    // alternate, and the canonical link uses the current language `en`.
    expect(headOf({}, session, { event: inLanguages('fr', 'fr', 'en') }).lines).toEqual([
      'alternate x-default https://e.example/demo/fr/session/s1',
      'alternate fr https://e.example/demo/fr/session/s1',
      'alternate en https://e.example/demo/en/session/s1',
      'canonical https://e.example/demo/en/session/s1',
    ]);
    // Without configured languages the path has no language segment and there are no alternates.
    expect(headOf({}, session, { event: { computedUrl } }).lines).toEqual([
      'canonical https://e.example/demo/session/s1',
    ]);
  });

  it('has the meta tags of the page, the webmaster configuration and the entity', () => {
    // The pair with the empty name must be dropped, since `setAttribute` would throw on it. The
    // two others end up on one element, hence the single line "p c".
    const metadata = {
      description: { en: 'About' },
      meta: [
        {
          metadatas: [
            { name: 'property', content: 'p' },
            { name: '', content: 'left empty' },
            { name: 'content', content: { en: 'c' } },
          ],
        },
      ],
      dynamicmeta: [{ name: 'keywords', content: [{ name: 'tags' }, { name: 'room' }, { name: 'gone' }] }],
      share: { title: { en: 'Share me' }, url: { en: 'https://e.example' } },
    };
    // Keyed by language, unlike the list in `metadata.meta` above; just the `en` entries are
    // expected.
    const webmaster = { metadata: { meta: { en: [{ name: 'author', content: 'Us' }], fr: [] } } };
    // For the keywords, `tags` is first joined to "a, b", then "Nef" is added, and the missing
    // `gone` is dropped.
    expect(headOf(metadata, session, { webmaster }).lines).toEqual([
      'description About',
      'p c',
      'author Us',
      'keywords a, b, Nef',
      'og:title Share me',
      'og:url https://e.example',
    ]);
  });
});

describe('share data', () => {
  // The address of the jsdom window, which `useCurrentUrl` puts in place of a configured one.
  const here = window.location.href;
  const organiser = {
    share: { title: { en: 'Event' }, picture: 'event.png', url: { en: 'https://e.example' } },
  };
  it.each([
    ['nothing', {}, {}, undefined],
    [
      'the webmaster configuration',
      {},
      organiser,
      { title: 'Event', picture: 'event.png', url: 'https://e.example' },
    ],
    [
      'overridden by the page',
      { share: { title: { en: 'Page' }, useCurrentUrl: true } },
      organiser,
      { title: 'Page', picture: 'event.png', url: here },
    ],
    [
      'overridden by the entity, even with missing values',
      { dynamicshare: { title: 'title', picture: 'photo' } },
      organiser,
      { title: 'The river', picture: undefined, url: 'https://e.example' },
    ],
  ])('is %s', (_what, metadata, webmaster, shared) => {
    // `toEqual` treats a key holding undefined like an absent one, so the last row proves that
    // "event.png" is not inherited when the session has no `photo`.
    expect(getShareData(texts, metadata, webmaster, session)).toEqual(shared);
  });
});

describe('microdata', () => {
  // A template without groups yields undefined, which is read here as null because `JSON.parse`
  // needs a text.
  const read = (template: MicrodataTemplate, entity: OpenRecord, event = {}) =>
    JSON.parse(getMicrodata(texts, { ...detail, ...event }, template, entity) ?? 'null');

  it('is filled from the event, the entity and its lists', () => {
    // `none` and `sponsor` must be missing from the result: the first reads a property that
    // doesn't exist, the second maps an empty list.
    const items = [
      { target: '@type', val: 'Event' },
      { target: 'location.name', field: 'entity.room' },
      { target: 'startDate', field: 'event.startDate' },
      { target: 'name', field: ['entity.title', 'event.tinyUrl'] },
      { target: 'none', field: 'entity.gone' },
      { target: 'offers', childitems: [{ groups: [{ items: [{ target: 'price', val: '0' }] }] }] },
      {
        target: 'performer',
        field: 'entity.speakers',
        childsMapping: [{ items: [{ target: 'name', field: 'entity.name' }] }],
      },
      { target: 'sponsor', field: 'entity.sponsors', childsMapping: [] },
    ];
    // The second speaker has no name, so its mapped object stays empty and is filtered out.
    const speakers = [{ name: 'Ada' }, {}];
    expect(read({ groups: [{ items }] }, { ...session, speakers, sponsors: [] })).toEqual({
      '@type': 'Event',
      location: { name: 'Nef' },
      startDate: '2026-06-12T09:00:00+02:00',
      name: 'The river demo',
      offers: [{ price: '0' }],
      performer: [{ name: 'Ada' }],
    });
  });

  it('includes the URL of the event', () => {
    // The session's room is "Nef", so the first group's condition fails and `a` is left out. The
    // second group has no items and still sets `url`.
    const groups = [
      { showIf: [{ name: 'entity.room', op: 'eq', val: 'elsewhere' }], items: [{ target: 'a', val: 'b' }] },
      { injectUrl: 'event' as const },
    ];
    const alias = { httpHost: 'e.example', acceptHttps: true };
    expect(read({ groups }, session, { eventHttpAliases: alias })).toEqual({ url: 'https://e.example/demo' });
    expect(read({ groups }, session, { eventHttpAliases: { ...alias, tinyUrl: true } })).toEqual({
      url: 'https://e.example',
    });
  });
});
