import { getLogger } from '#app/helpers/logging.ts';

/** The links and photos of a tweet. Its metadata names them in two spellings. */

/** Positions in the tweet's text, in code points; `end` is excluded. */
interface Span {
  start: number;
  end: number;
}

export type TweetEntity = Span & ({ photo: string } | { href: string; text: string; title?: string });

type RawEntity = Span & Record<string, string | undefined>;

type Reader = (entity: RawEntity, site: string) => TweetEntity | undefined;

const photo =
  (field: string): Reader =>
  ({ start, end, type, [field]: url }) =>
    type === 'photo' && url ? { start, end, photo: url } : undefined;

const link =
  (field: string): Reader =>
  ({ start, end, url, [field]: text = url }) =>
    url && text ? { start, end, href: url, text, title: text } : undefined;

const mention =
  (field: string): Reader =>
  ({ start, end, [field]: name }, site) =>
    name ? { start, end, href: `${site}/${encodeURIComponent(name)}`, text: `@${name}` } : undefined;

const hashtag =
  (field: string): Reader =>
  ({ start, end, [field]: tag }, site) =>
    tag
      ? { start, end, href: `${site}/hashtag/${encodeURIComponent(tag)}?src=hash`, text: `#${tag}` }
      : undefined;

const readers: Record<string, Reader> = {
  mediaEntities: photo('mediaUrlHttps'),
  media: photo('media_url_https'),
  urlEntities: link('displayUrl'),
  urls: link('display_url'),
  userMentionEntities: mention('screenName'),
  user_mentions: mention('screen_name'),
  hashTagEntities: hashtag('tag'),
  hashtags: hashtag('text'),
};

/** The entities of a tweet's JSON metadata, in text order. `site` is the URL of the social network. */
export function readTweetEntities(metadata: string, site: string): TweetEntity[] {
  try {
    const { entities } = JSON.parse(metadata) as { entities?: Record<string, RawEntity[] | null> };
    return Object.entries(readers)
      .flatMap(([list, read]) => (entities?.[list] ?? []).flatMap((entity) => read(entity, site) ?? []))
      .sort((a, b) => a.start - b.start);
  } catch (error) {
    getLogger('UI').warn('error parsing tweet', error);
    return [];
  }
}
