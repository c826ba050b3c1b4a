import DOMPurify from 'dompurify';
import { limitSpans } from '#app/helpers/records/recordHtml.ts';
import { safeExternalUrl } from '#app/helpers/urls/urls.ts';

const words = (text: string) => text.trim().split(/\s+/);

/** Text, tables, pictures, links and frames. What isn't listed doesn't pass. */
const config = {
  ALLOWED_TAGS: words(`
    a abbr address article aside b bdi bdo big blockquote br caption center cite code col colgroup dd del details dfn
    div dl dt em figcaption figure font footer h1 h2 h3 h4 h5 h6 header hgroup hr i ins kbd li mark ol p pre q rp rt
    ruby s samp section small span strike strong style sub summary sup table tbody td tfoot th thead time tr tt u ul
    var wbr img picture source audio video iframe`),
  ALLOWED_ATTR: words(`
    href title lang dir id class style align valign color face size bgcolor border cellpadding cellspacing colspan
    rowspan headers scope span start reversed type datetime open src srcset sizes media alt width height loading
    controls poster autoplay loop muted playsinline allowfullscreen frameborder`),
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
  // Ids can't reach the document from where this is rendered.
  SANITIZE_DOM: false,
  // A style sheet at the beginning would be dropped otherwise.
  FORCE_BODY: true,
  RETURN_DOM_FRAGMENT: true,
} as const;

/** All that players and maps need. What is missing would let the framed site replace or cover the app. */
const frameRights =
  'allow-forms allow-popups allow-popups-to-escape-sandbox allow-presentation allow-same-origin allow-scripts';
/** Others, such as the camera, would use the permission that the user gave to the app. */
const frameFeatures = 'autoplay; encrypted-media; fullscreen; picture-in-picture';

/** Relative URLs get this host, and so name no other site. */
const nowhere = 'https://app.invalid';

function hostOf(url: string | undefined): string | undefined {
  try {
    return url && new URL(url, nowhere).host;
  } catch {
    return undefined;
  }
}

/**
 * Returns the absolute URL of another site's page. One of the app itself, or of its platform, could lie unseen over a
 * picture, and a tap on it would act in the user's name.
 */
export function otherSiteUrl(url: string, ownUrls: readonly (string | undefined)[]): string | undefined {
  const host = hostOf(url);
  if (!host || [nowhere, ...ownUrls].some((own) => hostOf(own) === host)) return undefined;
  const { protocol, href } = new URL(url, nowhere);
  return /^https?:$/.test(protocol) ? href : undefined;
}

function ownUrls(): (string | undefined)[] {
  const config = window.velmar?.config;
  return [
    location.href,
    config?.companionUrl,
    config?.apiUrl,
    config?.frontApiUrl,
    config?.authority,
    config?.authUrl,
    config?.clientConfig?.callbacksBaseUrl,
  ];
}

export interface LiveMarkup {
  content: DocumentFragment;
  /** The texts of its style sheets. */
  styles: string[];
}

/** Reduces the markup that a live's speaker wrote to what may be shown to its attendees. */
export function parseLiveMarkup(html: string): LiveMarkup {
  const content = DOMPurify.sanitize(html, config) as DocumentFragment;
  const styles = [...content.querySelectorAll('style')];
  for (const style of styles) style.remove();
  for (const frame of content.querySelectorAll('iframe')) {
    const src = otherSiteUrl(frame.getAttribute('src') ?? '', ownUrls());
    if (!src) {
      frame.remove();
      continue;
    }
    frame.src = src;
    frame.allow = frameFeatures;
    frame.setAttribute('sandbox', frameRights);
  }
  for (const link of content.querySelectorAll('a')) {
    const href = safeExternalUrl(link.getAttribute('href'));
    if (!href) link.removeAttribute('href');
    else if (otherSiteUrl(href, [location.href])) Object.assign(link, { target: '_blank', rel: 'noopener' });
  }
  for (const cell of content.querySelectorAll<HTMLTableCellElement>('td, th')) limitSpans(cell);
  return { content, styles: styles.map(({ textContent }) => textContent) };
}
