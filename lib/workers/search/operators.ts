/** The rewriting steps that reduce a word to a rough phonetic key. Their rules expect lower case. */

export type Operator = (text: string) => string;

/** Applies the replacements in order. A character that one match consumes cannot be the context of the next. */
const rewrite =
  (...rules: [pattern: RegExp, replacement: string][]): Operator =>
  (text) =>
    rules.reduce((current, [pattern, replacement]) => current.replace(pattern, replacement), text);

/** Unlike the table of the list filters, this one leaves ligatures such as "œ" alone. */
const diacritics = {
  a: 'àáâãäåāą',
  c: 'çćč',
  d: 'đď',
  e: 'èéêëěēę',
  i: 'ìíîïī',
  l: 'ł',
  n: 'ñňń',
  o: 'òóôõöøō',
  r: 'ř',
  s: 'šś',
  t: 'ť',
  u: 'ùúûüůū',
  y: 'ÿý',
  z: 'žżź',
};

const baseLetters = new Map(
  Object.entries(diacritics).flatMap(([base, letters]) =>
    [...letters].flatMap((letter): [string, string][] => [
      [letter, base],
      [letter.toUpperCase(), base.toUpperCase()],
    ]),
  ),
);

const transformCH = rewrite([/(^|[^s])ch/g, '$1xh']);
const transformC = rewrite([/cia/g, 'xia'], [/c([iey])/g, 's$1'], [/c/g, 'k']);

export const operators = new Map<string, Operator>(
  Object.entries<Operator>({
    lowerCase: (text) => text.toLowerCase(),
    removeDiacritics: (text) => text.replace(/[À-ž]/g, (letter) => baseLetters.get(letter) ?? letter),
    dedup: rewrite([/([^c])\1/g, '$1']),
    dropInitialLetters: rewrite([/^(?=kn|gn|pn|ae|wr)./, '']),
    dropBafterMAtEnd: rewrite([/mb$/, 'm']),
    transformCK: rewrite([/ck/g, 'k']),
    cTransform: (text) => transformC(transformCH(text).trim()),
    dTransform: rewrite([/d(g[eyi])/g, 'j$1'], [/d/g, 't']),
    dropG: rewrite([/gh([^aeiou])/g, 'h$1'], [/g(n|ned)$/, '$1']),
    transformG: rewrite([/(^|[^g])g([iey])/g, '$1j$2'], [/gg/g, 'g'], [/g/g, 'k']),
    dropH: rewrite([/([aeiou])h([^aeiou])/g, '$1$2']),
    transformPH: rewrite([/ph/g, 'f']),
    transformQ: rewrite([/q/g, 'k']),
    transformS: rewrite([/s(h|io|ia)/g, 'x$1']),
    transformX: rewrite([/^x/, 's'], [/x/g, 'ks']),
    transformT: rewrite([/t(i[ao])/g, 'x$1'], [/th/, '0']),
    dropT: rewrite([/tch/g, 'ch']),
    transformV: rewrite([/v/g, 'f']),
    transformWH: rewrite([/^wh/, 'w']),
    dropW: rewrite([/w([^aeiou]|$)/g, '$1']),
    dropY: rewrite([/y([^aeiou]|$)/g, '$1']),
    transformZ: rewrite([/z/, 's']),
    dropVowels: rewrite([/(?!^)[aeiou]/g, '']),
  }),
);

export const rawOperatorsPresets = ['lowerCase', 'removeDiacritics'];

export const standardOperatorsPresets = [
  ...rawOperatorsPresets,
  'dedup',
  'transformCK',
  'cTransform',
  'dTransform',
  'transformG',
  'transformPH',
  'transformQ',
  'transformS',
  'transformX',
  'transformT',
  'transformWH',
  'transformZ',
];

/** A coarser reduction, which also drops silent letters. */
export const fullOperatorsPresets = [
  ...rawOperatorsPresets,
  'dedup',
  'dropInitialLetters',
  'dropBafterMAtEnd',
  'transformCK',
  'cTransform',
  'dTransform',
  'dropG',
  'transformG',
  'dropH',
  'transformPH',
  'transformQ',
  'transformS',
  'transformX',
  'transformT',
  'dropT',
  'transformV',
  'transformWH',
  'dropW',
  'dropY',
  'transformZ',
];
