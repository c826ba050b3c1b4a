/*
 * Builds the page that shows one record and lets later code extend it. detailPage puts the top
 * nodes in the header and the body nodes in the template of a single 'entitydetail' content.
 * withDetailNodes finds that content again by its type and appends to the same template, so the
 * type name and the place of the template must stay alike in both.
 */
import { type Bloc, bloc, type Config, content, field, group, type Node, pictureStyle } from './parts.ts';

/**
 * On wide screens the picture spans rows 1 to 9 of the second column, while the other nodes take
 * one row each in the first. Up to nine of them therefore sit beside the picture, and a tenth
 * starts below it.
 */
const detailStyle = `${pictureStyle}
##contentid .bloc-header, ##contentid .bloc-content { text-align: left; }
##contentid .detail-picture { aspect-ratio: 5 / 3; margin-bottom: 24px; border-radius: 14px; font-size: 3rem; }
##contentid .detail-face { width: 152px; height: 152px; margin-bottom: 20px; border-radius: 50%; font-size: 3rem; }
##contentid .detail-logo { max-width: 260px; height: 84px; margin-bottom: 20px; object-fit: contain; object-position: left; }
##contentid .detail-kicker { margin: 0 0 6px; font-size: 1rem; font-weight: 700; color: ##accentbg; }
##contentid .detail-title { margin: 0; font-size: clamp(1.875rem, 5vw, 3.125rem); line-height: 1.08; font-weight: 900; text-wrap: balance; }
.appusermodal ##contentid .detail-title { font-size: 1.875rem; }
##contentid .detail-facts { margin: 14px 0 0; font-size: 1.1875rem; line-height: 1.45; text-wrap: balance; }
##contentid .detail-facts::first-letter { text-transform: uppercase; }
##contentid .detail-place { margin: 2px 0 0; font-size: 1.0625rem; line-height: 1.45; opacity: .78; }
##contentid .detail-text { max-width: 38em; margin: 24px 0 0; font-size: 1.1875rem; line-height: 1.55; text-wrap: pretty; }
##contentid .detail-actions { margin-top: 24px; }
##contentid .detail-actions > :not([data-action]):has(> :is(.velmar-star, .velmar-star-outline)) { order: 1; }
##contentid .themeslist:not(.empty) { margin: 20px 0 0; }
##contentid .detail-links { display: flex; flex-wrap: wrap; gap: 0 20px; margin-top: 14px; font-size: 1.0625rem; font-weight: 700; }
##contentid .detail-links > * { padding: 10px 0; }
##contentid .detail-links a { color: ##accentbg; text-decoration: none; }
@media (min-width: 900px) {
  ##contentid .illustrated { display: grid; grid-template-columns: minmax(0, 3fr) minmax(0, 2fr); grid-auto-rows: min-content; column-gap: 56px; }
  ##contentid .illustrated > * { grid-column: 1; }
  ##contentid .illustrated > :is(.detail-picture, .detail-face, .detail-logo) { grid-column: 2; grid-row: 1 / span 9; place-self: start stretch; margin: 0; }
  ##contentid .illustrated > .detail-face { justify-self: end; width: 100%; max-width: 360px; height: auto; aspect-ratio: 1; border-radius: 14px; }
  ##contentid .illustrated > .detail-logo { box-sizing: border-box; width: 100%; max-width: none; height: auto; aspect-ratio: 5 / 3; padding: 15%; border-radius: 14px; background: #f7f5f0; object-position: center; }
}`;

/** On wide screens, a picture at the top takes the place beside the text. */
const hasPicture = ([first]: Node[]) => /\bdetail-(picture|face|logo)\b/.test(String(first?.className));

/** The detail page of a record. Features add to it with `blocs` and `detailNodes`. */
export const detailPage = (kind: string, title: string[], top: Node[], body: Node[]): Config => ({
  metadata: { dynamictitle: title.map((name) => field(name)) },
  blocs: [
    bloc(
      `${kind}-detail`,
      [
        content(
          `${kind}-about`,
          'entitydetail',
          {
            footerTheme: 'primarycolorbloc',
            header: group('div', hasPicture(top) ? 'illustrated' : '', top),
            template: group('div', '', body),
          },
          { customCSS: detailStyle },
        ),
      ],
      { themePreset: 'whitebloc' },
    ),
  ],
});

/** Returns a copy of a detail page with nodes appended to its body. */
export function withDetailNodes(name: string, config: Config | undefined, nodes: Node[]): Config {
  // The clone keeps the caller's config unchanged. It also means that a config must be plain data,
  // since structuredClone throws on functions. An undefined config stays undefined and reaches the
  // check below.
  const copy = structuredClone(config) as { blocs: Bloc[] } | undefined;
  // The search covers the contents of every bloc, but only the first 'entitydetail' receives the
  // nodes.
  const detail = copy?.blocs.flatMap((entry) => entry.content).find(({ type }) => type === 'entitydetail');
  // An unknown name and a page without a detail content both stop here, so that added nodes are
  // not lost silently.
  if (!copy || !detail) throw new Error(`The demo adds nodes to "${name}", which is not a detail page.`);
  // This is the body group; the header with the picture is a separate property and stays as it
  // was.
  const { template } = detail.properties as { template: Node };
  // New nodes go last, so repeated additions keep the order of the calls: [a, b] and then [c]
  // gives [a, b, c].
  template.blocs = [...(template.blocs ?? []), ...nodes];
  return copy;
}
