import DOMPurify, { type DOMPurify as Purifier } from 'dompurify';
import { escapeHtml } from '#app/helpers/texts/html.ts';

/**
 * Attendees and exhibitors write the values of records, and everybody's app renders them. Removing scripts is
 * not enough: a style sheet, a form, an id or a class can hide, cover or imitate the app.
 */

const words = (text: string) => text.trim().split(/\s+/);

const config = {
  ALLOWED_TAGS: words(`
    a abbr address b bdi blockquote br caption center cite code dd del details div dl dt em figcaption figure
    font h1 h2 h3 h4 h5 h6 hr i ins kbd li mark ol p pre q s small span strike strong sub summary sup table
    tbody td tfoot th thead time tr u ul img audio video source`),
  ALLOWED_ATTR: words(`
    href target title lang dir style align color face colspan rowspan start reversed datetime src alt width
    controls poster`),
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
};

const textStyle =
  /^(color|background-color|font-(family|style|weight|variant)|text-(align|transform|decoration(-(line|style|color))?)|list-style-type)$/;

/** Up to about the size of a title. Relative sizes are refused, because they multiply when nested. */
const modestFontSize = /^(([1-3]?\d)(\.\d+)?p[xt]|[0-2](\.\d+)?rem|(x{1,2}-)?(small|large)|medium)$/;

const formatsText = (name: string, value: string) =>
  name === 'font-size' ? modestFontSize.test(value) : textStyle.test(name);

const headings = 'h1, h2, h3, h4, h5, h6';
const indenting = 'blockquote, dd, figure, ol, ul';
const maxIndents = 4;
const maxSpan = 30;

/** Cells that take the place of more others, in many rows, keep a phone busy for minutes. */
export function limitSpans(cell: HTMLTableCellElement): void {
  if (cell.colSpan > maxSpan) cell.colSpan = maxSpan;
  const maxRows = Math.floor(maxSpan / cell.colSpan);
  // Zero spans all rows that follow.
  if (!cell.rowSpan || cell.rowSpan > maxRows) cell.rowSpan = maxRows;
}

function indentsAround({ parentElement }: Element): number {
  const outer = parentElement?.closest(indenting);
  return outer ? 1 + indentsAround(outer) : 0;
}

function confine(element: Element): void {
  const { style } = element as HTMLElement;
  const declarations = Array.from(style ?? [])
    .map((name) => [name, style.getPropertyValue(name)] as const)
    .filter(([name, value]) => formatsText(name, value));
  element.removeAttribute('style');
  for (const [name, value] of declarations) style.setProperty(name, value);

  if (element.matches('a[href]')) {
    const { host } = element as HTMLAnchorElement;
    if (host && host !== location.host) Object.assign(element, { target: '_blank', rel: 'noopener' });
  }

  if (element.matches('img, video')) {
    Object.assign(style, { maxWidth: '100%', maxHeight: '80vh', objectFit: 'contain' });
  } else {
    element.removeAttribute('width');
  }
  // On these, `align` makes a float, which reaches into whatever follows the field.
  if (element.matches('img, video, table')) element.removeAttribute('align');
  // These would overflow sideways, over the neighbouring fields.
  if (element.matches('pre')) style.whiteSpace = 'break-spaces';
  if (element.matches('table')) Object.assign(style, { display: 'block', overflowX: 'auto' });
  if (element.matches('td, th')) limitSpans(element as HTMLTableCellElement);
  if (element.matches(indenting) && indentsAround(element) >= maxIndents) {
    Object.assign(style, { margin: '0', padding: '0' });
  }
  // A heading's size is relative too.
  if (element.matches(headings) && element.parentElement?.closest(headings)) style.fontSize = 'inherit';
}

let purifier: Purifier | undefined;

/** Keeps the formatting, links and pictures of a record's value, and nothing that acts outside its field. */
export function sanitizeRecordHtml(html: string): string {
  if (!html.includes('<')) return html;
  if (!DOMPurify.isSupported) return escapeHtml(html);
  if (!purifier) {
    // Hooks apply to a whole instance, and organisers' markup must not go through this one.
    purifier = DOMPurify(window);
    purifier.setConfig(config);
    purifier.addHook('afterSanitizeAttributes', confine);
  }
  return purifier.sanitize(html);
}
