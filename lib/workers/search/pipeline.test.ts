/*
 * Pins down the exact keys that the pipelines produce, for the standard, raw and full sets of
 * operators. A change to a rule or to the order of the operators shows here first.
 */
import { expect, test } from 'vitest';
import { fullOperatorsPresets } from './operators.ts';
import { Pipeline, tokenize } from './pipeline.ts';
import { createPipelines } from './searchIndex.ts';

const [standard, raw] = createPipelines('en');
const full = new Pipeline({ operators: fullOperatorsPresets });

test('tokenize keeps words of two characters or more, with their punctuation', () => {
  expect(tokenize(' a b  cd\tef,\u00a0gh ')).toEqual(['cd', 'ef,', 'gh']);
  expect(tokenize(2011)).toEqual([]);
});

// The order of the operators matters. "Session" becomes "sesion", "sexion" and then "seksion",
// while the x in "naxion" stays because it arises after the x rule has run.
test.each(
  Object.entries({
    the: undefined,
    The: '0e',
    Data: 'tata',
    Science: 'ssiense',
    Session: 'seksion',
    Mississippi: 'misisipi',
    Chemistry: 'shemistry',
    school: 'skhol',
    church: 'shurksh',
    Phone: 'fone',
    Thomas: '0omas',
    Nation: 'naxion',
    Xavier: 'savier',
    Box: 'boks',
    Zoozoo: 'sozo',
    Église: 'eklise',
    Conférence: 'konferense',
    Jacques: 'jakkues',
    wheel: 'wel',
    Knight: 'knikht',
    agenda: 'ajenta',
    Edge: 'ejje',
    suggest: 'sujest',
    gegi: 'jeki',
    aaaa: 'aa',
    2011: '201',
    Œuvre: 'œuvre',
  }),
)('the standard pipeline reduces %s to %s', (word, key) => {
  expect(standard.run(word)).toBe(key);
});

// "Knight" loses its k, then its g, then its h: "night", "niht", "nit".
test.each(
  Object.entries({ Knight: 'nit', thumb: '0um', vivid: 'fifit', bowl: 'bol', Day: 'ta', laughter: 'lauter' }),
)('the full preset reduces %s to %s', (word, key) => {
  expect(full.run(word)).toBe(key);
});

// Stop words are tested before any operator runs, so "ÇA" passes in French and only then becomes
// "ca".
test('stop words are those of the language, in their exact spelling', () => {
  const words = ['the', 'The', 'ca', 'ÇA'];
  expect(raw.runAll(words)).toEqual(['the', 'ca', 'ca']);
  expect(createPipelines('fr')[1].runAll(words)).toEqual(['the', 'the', 'ca']);
  expect(createPipelines('de')[1].runAll(words)).toHaveLength(4);
});

// Without `lowerCase` the capital stays.
test('unknown operators are skipped', () => {
  expect(new Pipeline({ operators: ['shout', 'removeDiacritics', 'dropVowels'] }).run('Étoile')).toBe('Etl');
});
