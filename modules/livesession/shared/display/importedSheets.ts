import { getLogger } from '#app/helpers/logging.ts';
import { confineCss } from './liveCss.ts';
import { readRules, textOf } from './styleSheets.ts';

/** What a sheet says, with the URL that its own ones are relative to. */
interface Source {
  rules: CSSRule[];
  url: string;
}

/** In a document without a window, sheets load nothing. */
function parse(css: string): Source {
  const style = document.implementation.createHTMLDocument().createElement('style');
  style.textContent = css;
  style.ownerDocument.head.append(style);
  return { rules: style.sheet ? (readRules(style.sheet) ?? []) : [], url: document.baseURI };
}

/** As a style sheet, since a security policy allows those from other hosts. It applies to nothing. */
async function load(url: string): Promise<Source> {
  const place = document.createElement('div');
  const link = document.createElement('link');
  Object.assign(link, { rel: 'stylesheet', href: url, crossOrigin: 'anonymous', media: 'not all' });
  place.attachShadow({ mode: 'open' }).append(link);
  const loaded = new Promise((resolve, reject) => Object.assign(link, { onload: resolve, onerror: reject }));
  document.body.append(place);
  try {
    await loaded;
    const rules = link.sheet && readRules(link.sheet);
    if (!rules) throw new Error('Its host lets nobody read it.');
    return { rules, url };
  } finally {
    place.remove();
  }
}

const sources = new Map<string, Promise<Source>>();

function sourceOf(url: string): Promise<Source> {
  const source = sources.get(url) ?? load(url);
  sources.set(url, source);
  source.catch(() => sources.delete(url));
  return source;
}

function absoluteUrl(url: string, base: string): string | undefined {
  try {
    return new URL(url, base).href;
  } catch {
    return undefined;
  }
}

/** Fonts and pictures are relative to the sheet that names them. */
const withAbsoluteUrls = ({ rules, url }: Source) =>
  textOf(rules).replace(/url\("([^"#][^"]*)"\)/g, (given, path) => {
    const absolute = absoluteUrl(path, url);
    return absolute ? `url("${absolute}")` : given;
  });

async function importsOf({ rules, url }: Source, above: string[]): Promise<CSSStyleSheet[]> {
  const imports = rules.filter((rule) => rule instanceof CSSImportRule);
  const sheets = imports.map(async ({ href, media, supportsText }) => {
    const target = absoluteUrl(href, url);
    if (!target || above.includes(target) || (supportsText && !CSS.supports(supportsText))) return [];
    try {
      const source = await sourceOf(target);
      const own = confineCss(withAbsoluteUrls(source), media.mediaText);
      return [...(await importsOf(source, [...above, target])), own];
    } catch (error) {
      getLogger('LiveSession').warn(`cannot import the style sheet ${target}`, error);
      return [];
    }
  });
  return (await Promise.all(sheets)).flat();
}

/** The sheets that a speaker's sheet imports, most often for their fonts. They are confined as it is. */
export const importSheets = (css: string): Promise<CSSStyleSheet[]> => importsOf(parse(css), []);
