/*
 * Builds one long-read text as a page or as a part of one. article wraps the bloc in page
 * metadata, while articleBloc gives the bloc alone, to stand among others.
 */
import type { Bag } from '../text.ts';
import { type Bloc, bloc, type Config, content, titled } from './parts.ts';

/**
 * The two wide-screen columns depend on `:has(h3)`, so a text without headings keeps the 44em
 * measure.
 */
const textStyle = `##contentid .dynamiccontentbloc { max-width: 44em; text-align: left; font-size: 1.125rem; line-height: 1.6; }
##contentid h3 { margin: 1.6em 0 .3em; font-size: 1.3125rem; line-height: 1.3; font-weight: 900; }
##contentid p, ##contentid ul { margin: 0 0 .8em; }
##contentid ul { padding-left: 1.2em; }
##contentid img { display: block; width: 100%; height: auto; margin: 8px 0 24px; border-radius: 14px; }
@media (min-width: 900px) {
  ##contentid .dynamiccontentbloc:has(h3) { max-width: none; }
  ##contentid .bloc-content:has(h3) { columns: 2; column-gap: 56px; }
  ##contentid .bloc-content > :first-child { margin-top: 0; }
  ##contentid h3 { break-after: avoid; }
  ##contentid :is(p, img) { break-inside: avoid; }
}`;

/** A title and an HTML text, in a column that is easy to read. */
export const articleBloc = (id: string, title: Bag, html: Bag): Bloc =>
  bloc(id, [content(`${id}-text`, 'htmlcontent', { html }, { ...titled(title), customCSS: textStyle })], {
    themePreset: 'whitebloc',
  });

/**
 * The title is used twice, as page metadata and in the settings of the text.
 */
export const article = (id: string, title: Bag, html: Bag): Config => ({
  metadata: { title },
  blocs: [articleBloc(id, title, html)],
});
