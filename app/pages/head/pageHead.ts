/*
 * Gathers a page's title and head elements from its template, event, entity and webmaster
 * configuration, as plain data that the caller turns into DOM nodes. `getPageHead` concatenates
 * the lists of its helpers, and a source that isn't configured contributes an empty list. The
 * order of that concatenation is the order of the elements in the head.
 */
import { getPropertyValue } from '#app/helpers/utils.ts';
import type { PageRecord } from '#app/types/pages.ts';
import type { EventDetail, OpenRecord } from '#app/types/records.ts';
import type { I18nResource, Label, LanguageBag } from '#app/types/texts.ts';
import { companionPage } from '../links/pageLinks.ts';
import { getShareData } from './shareData.ts';

/** Computes a page's title and head elements: meta tags, canonical links and Open Graph tags. */

export interface HeadElement {
  tag: 'meta' | 'link';
  attributes: Record<string, string>;
}

export interface PageHead {
  /**
   * Empty when the template gives no title; the caller then chooses its own fallback.
   */
  title: string;
  elements: HeadElement[];
}

export interface PageHeadInputs {
  page: PageRecord;
  event: EventDetail | null | undefined;
  texts: Pick<I18nResource, 'i18n' | 'translateBag'>;
  webmasterConfiguration: OpenRecord | null | undefined;
}

interface NamedContent {
  name: string;
  content: string;
}
type MetaByLanguage = Record<string, NamedContent[] | undefined>;
/** One meta element with arbitrary attributes: each pair is an attribute's name and value. */
type AttributeSet = { metadatas?: { name: string; content?: Label }[] };

/** `setAttribute` throws on any other name, which would crash the page. */
const validAttributeName = /^[a-z_][\w:.-]*$/i;

const meta = (attributes: Record<string, string>): HeadElement => ({ tag: 'meta', attributes });
const namedMeta = ({ name, content }: NamedContent) => meta({ name, content });

export function getPageHead({ page, event, texts, webmasterConfiguration }: PageHeadInputs): PageHead {
  const { i18n, translateBag } = texts;
  const metadata = page.template?.config.metadata;
  const entity = page.context.entity ?? {};
  const language = i18n.currentLanguageCode ?? '';
  const webmaster = webmasterConfiguration as
    | { head?: { metas?: AttributeSet[] }; metadata?: { meta?: MetaByLanguage } }
    | null
    | undefined;

  // `metadata.meta` goes through both this helper and the next one, since it may be a list of
  // attribute sets or an object keyed by language. Anything but a list counts as empty here. If a
  // set repeats a name, the last value wins.
  const metasFromAttributes = (list: unknown) =>
    ((Array.isArray(list) ? list : []) as AttributeSet[]).map(({ metadatas = [] }) =>
      meta(
        Object.fromEntries(
          metadatas
            .filter(({ name }) => validAttributeName.test(name))
            .map(({ name, content }) => [name, translateBag(content)]),
        ),
      ),
    );
  // Indexing a list by a language code gives undefined, so a `meta` in the other shape adds
  // nothing.
  const metasForLanguage = (byLanguage: unknown) =>
    ((byLanguage as MetaByLanguage | undefined)?.[language] ?? []).map(namedMeta);

  return {
    title: getTitle(page, translateBag),
    elements: [
      ...(['description', 'keywords'] as const)
        .filter((name) => metadata?.[name])
        .map((name) => namedMeta({ name, content: translateBag(metadata?.[name]) })),
      ...metasFromAttributes(metadata?.meta),
      ...metasFromAttributes(webmaster?.head?.metas),
      ...(event?.computedUrl ? getCanonicalLinks(page, event, language) : []),
      ...metasForLanguage(webmaster?.metadata?.meta),
      ...metasForLanguage(metadata?.meta),
      ...((metadata?.dynamicmeta ?? []) as { name: string; content?: { name: string }[] }[])
        .filter(({ content }) => Array.isArray(content))
        .map(({ name, content = [] }) => namedMeta({ name, content: joinProperties(entity, content) })),
      ...getOpenGraph(getShareData(texts, metadata, webmasterConfiguration, page.context.entity)),
    ],
  };
}

function getTitle({ template, context }: PageRecord, translateBag: I18nResource['translateBag']): string {
  const { title, dynamictitle = [] } = (template?.config.metadata ?? {}) as {
    title?: LanguageBag;
    dynamictitle?: { name: string }[];
  };
  // A title that translates to an empty text ends here, without trying `dynamictitle`.
  if (title) return translateBag(title) || 'velmar';
  return dynamictitle
    .map(({ name }) => translateBag(getPropertyValue(context.entity, name) as Label))
    .filter(Boolean)
    .join(' ');
}

/**
 * Joins an entity's values with commas: the list `['a', 'b']` and the text "Nef" give "a, b, Nef".
 * Lists are flattened first, because the filter then keeps non-empty strings alone and drops
 * numbers, language bags and missing values.
 */
function joinProperties(entity: OpenRecord, properties: { name: string }[]): string {
  return properties
    .map(({ name }) => getPropertyValue(entity, name))
    .map((value) => (Array.isArray(value) ? value.join(', ') : value))
    .filter((text) => typeof text === 'string' && text)
    .join(', ');
}

/** Returns the canonical link and one alternate link per language. */
function getCanonicalLinks(page: PageRecord, event: EventDetail, language: string): HeadElement[] {
  const { defaultLanguage, supportedLanguages = [] } = event.configuration?.global ?? {};
  // `hreflang` is left out rather than set to undefined, which `setAttribute` would write as the
  // text "undefined".
  const link = (rel: string, code?: string, hreflang?: string): HeadElement => ({
    tag: 'link',
    attributes: { rel, ...(hreflang && { hreflang }), href: getPublicUrl(page, event, code) },
  });
  if (supportedLanguages.length === 0) return [link('canonical')];
  // The default language appears twice when it is also supported: with `fr` as default and `fr`
  // and `en` supported, there are three alternates, then the canonical link in the current
  // language.
  return [
    ...(defaultLanguage ? [link('alternate', defaultLanguage, 'x-default')] : []),
    ...supportedLanguages.map((code) => link('alternate', code, code)),
    link('canonical', language),
  ];
}

/** Returns the public URL of a page, independent of the origin that serves the app. */
export function getPublicUrl(
  { tinyurl, template, context }: Pick<PageRecord, 'tinyurl' | 'template' | 'context'>,
  { computedUrl = '' }: EventDetail,
  language?: string | null,
): string {
  // A page without a template takes these values from its context and its own `tinyurl`.
  const { application, contentType, tinyUrl } = template ?? {
    application: context.application ?? '',
    contentType: context.contenttype ?? '',
    tinyUrl: tinyurl,
  };
  // Exactly one slash must separate the root from the path; an empty `computedUrl` gives "/".
  const root = computedUrl.endsWith('/') ? computedUrl : `${computedUrl}/`;
  return companionPage(root, application, contentType, tinyUrl, language, context.entityid);
}

function getOpenGraph(share: ReturnType<typeof getShareData>): HeadElement[] {
  if (!share) return [];
  const properties = {
    'og:title': share.title,
    'og:description': share.description,
    'og:image': share.picture,
    'og:url': share.url,
    'og:type': share.type,
  };
  // Open Graph tags carry their key in `property`, not `name`, so `namedMeta` doesn't fit. Fields
  // without a value produce no element.
  return Object.entries(properties).flatMap(([property, content]) =>
    content ? [meta({ property, content })] : [],
  );
}
