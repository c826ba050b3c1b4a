/** Generates the CSS of the icon classes "velmar-<name>". An icon is a mask, so it takes the colour of its text. */
import { existsSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { featureIcons } from './featureIcons.ts';
import { brandIcons, startupIcons, templateIcons } from './iconSets.ts';

const lucideFolder = join(
  dirname(createRequire(import.meta.url).resolve('lucide-static/package.json')),
  'icons',
);
const lucideFile = (name: string) => join(lucideFolder, `${name}.svg`);
const aliases = new Map(Object.entries({ ...featureIcons, ...startupIcons }));
const brands = new Map(Object.entries(brandIcons));

export const startupNames = [...Object.keys(startupIcons), ...brands.keys()];

/** All other icons that templates may use. */
export const deferredNames = [...new Set([...Object.keys(featureIcons), ...templateIcons])].filter(
  (name) => !startupNames.includes(name),
);

/** The icons that a source file names in full and that the first page does not load anyway. */
export function iconsUsedIn(code: string): string[] {
  const names = new Set(Array.from(code.matchAll(/\bvelmar-([a-z\d-]+)/g), (match) => match[1]!));
  return [...names].filter(
    (name) => !startupNames.includes(name) && (aliases.has(name) || existsSync(lucideFile(name))),
  );
}

function shapesOf(name: string): { shapes: string; isFilled: boolean } {
  const brand = brands.get(name);
  if (brand) return { shapes: brand, isFilled: false };
  const source = aliases.get(name) ?? name;
  const svg = readFileSync(lucideFile(source.replace('+', '')), 'utf8');
  const shapes = svg.slice(svg.indexOf('>', svg.indexOf('<svg')) + 1, svg.lastIndexOf('</svg>'));
  return { shapes, isFilled: source.startsWith('+') };
}

function dataUrl(name: string): string {
  const { shapes, isFilled } = shapesOf(name);
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="${isFilled ? '#000' : 'none'}" stroke="#000" stroke-width="2" stroke-linecap="round" stroke-linejoin="round">${shapes}</svg>`;
  const minified = svg
    .replaceAll('currentColor', '#000')
    .replace(/\s+/g, ' ')
    .replace(/> </g, '><')
    .replace(/ ?\/>/g, '/>')
    .replaceAll('"', "'");
  return `url("data:image/svg+xml,${minified.replace(/[<>#%]/g, encodeURIComponent)}")`;
}

/** Names with the same image share one rule. */
export function iconCss(names: string[]): string {
  const selectors = new Map<string, string[]>();
  for (const name of names) {
    const url = dataUrl(name);
    selectors.set(url, [...(selectors.get(url) ?? []), `.velmar-${name}`]);
  }
  return [...selectors].map(([url, list]) => `${list.join(',')}{--icon:${url}}`).join('\n');
}
