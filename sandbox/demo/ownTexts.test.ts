/*
 * Merges the app's JSON text tables for one language and lists the overriding keys that are
 * unknown there or whose placeholders differ; the test passes when that list is empty.
 */
import { expect, it } from 'vitest';
import { ownTexts } from './ownTexts.ts';

type Texts = Record<string, string>;

const tables = Object.entries(
  import.meta.glob<Texts>('/{app,modules}/**/texts/{en,fr}.json', { eager: true, import: 'default' }),
);
const builtIn = (language: string): Texts =>
  Object.assign(
    {},
    ...tables.filter(([path]) => path.endsWith(`${language}.json`)).map(([, texts]) => texts),
  );
/**
 * Sorted, because a translation may order its placeholders differently; one used twice still
 * counts twice.
 */
const placeholders = (text = '') => text.match(/\{\w+\}/g)?.sort() ?? [];

it.each(Object.entries<Texts>(ownTexts))(
  'replaces texts that the app has in "%s", and keeps their placeholders',
  (language, own) => {
    const texts = builtIn(language);
    const astray = Object.keys(own).filter(
      (key) => !(key in texts) || String(placeholders(own[key])) !== String(placeholders(texts[key])),
    );
    expect(astray).toEqual([]);
  },
);
