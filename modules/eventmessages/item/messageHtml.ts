import DOMPurify from 'dompurify';
import { escapeHtml } from '#app/helpers/texts/html.ts';
import { safeExternalUrl, safeSourceUrl } from '#app/helpers/urls/urls.ts';
import type { EventMessage } from '#app/types/records.ts';
import { readTweetEntities, type TweetEntity } from './tweetEntities.ts';

const defaultTweetSite = 'https://twitter.com';

/** Anyone can post, so a text keeps its emphasis and links but no styles, forms or pictures that could cover a page. */
function sanitize(text: string): string {
  if (!/[<&]/.test(text)) return text;
  // Line breaks are shown, but those between the tags of lists and blocks are no empty lines.
  const compact = text.replace(/(<\/?(?:div|li|ol|p|ul)\b[^<>]*>)[ \r\n\t]+/gi, '$1');
  // The parser would take the "<" of "a<b" for a tag that never ends, and drop the rest of the message.
  const body = DOMPurify.sanitize(compact.replace(/<(?![^<>]*>)/g, '&lt;'), {
    ALLOWED_TAGS: ['a', 'b', 'br', 'div', 'em', 'i', 'li', 'ol', 'p', 'strong', 'u', 'ul'],
    ALLOWED_ATTR: ['href'],
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    RETURN_DOM: true,
  }) as HTMLElement;
  // A stranger's page must not take the place of the app.
  for (const link of body.querySelectorAll('a[href]'))
    Object.assign(link, { target: '_blank', rel: 'noopener' });
  return body.innerHTML;
}

function mediaHtml(untrustedUrl: string | undefined): string {
  const url = safeSourceUrl(untrustedUrl);
  return url ? `<div class="media"><img src="${escapeHtml(url)}" alt="" loading="lazy"></div>` : '';
}

function entityHtml(entity: TweetEntity): string {
  if ('photo' in entity) return mediaHtml(entity.photo);
  const href = escapeHtml(safeExternalUrl(entity.href) ?? '');
  const title = entity.title ? ` title="${escapeHtml(entity.title)}"` : '';
  return `<a href="${href}" target="_blank" rel="noopener"${title}>${escapeHtml(entity.text)}</a>`;
}

function tweetHtml(text: string, entities: TweetEntity[]): string {
  const codePoints = [...text];
  const slice = (from: number, to?: number) => sanitize(codePoints.slice(from, to).join(''));
  let html = '';
  let position = 0;
  for (const entity of entities) {
    // Metadata that holds both spellings names the same span twice.
    if (entity.start < position) continue;
    html += slice(position, entity.start) + entityHtml(entity);
    position = entity.end;
  }
  return html + slice(position);
}

/** Safe HTML for a message: its text with the attached picture, or a tweet with its links and photos. */
export function getMessageHtml({ text, picture, source, sourceMetadata }: EventMessage): string {
  if (source !== 'Twitter') return sanitize(text ?? '') + mediaHtml(picture?.thumbUrl || picture?.url);
  const site = window.velmar?.config?.tweetSiteUrl ?? defaultTweetSite;
  return tweetHtml(text ?? '', sourceMetadata ? readTweetEntities(sourceMetadata, site) : []);
}
