/*
 * Plays a series of clicks through toggleChoice, one letter for each id, and checks the selection
 * that is left and whether it can be sent.
 */
import { expect, test } from 'vitest';
import type { StepTemplate } from '../stepDocuments.ts';
import { canSendChoices, toggleChoice } from './choiceRules.ts';

// With at most 2, the clicks abac give a, ab, b and bc: the second a makes room for c.
test.each<[StepTemplate, clicks: string, selection: string, canSend: boolean]>([
  [{}, 'ab', 'b', true],
  [{}, 'aa', '', false],
  [{ multiselect: true }, 'cab', 'cab', true],
  [{ multiselect: true, maxSelected: 2 }, 'abc', 'ab', true],
  [{ multiselect: true, maxSelected: 2 }, 'abac', 'bc', true],
  [{ multiselect: true, maxSelected: -1 }, 'ab', 'ab', true],
  [{ multiselect: true, minSelection: 2 }, 'a', 'a', false],
  [{ multiselect: true, maxSelection: 3 }, 'abc', 'abc', false],
])('with %o, clicking %s selects "%s"', (template, clicks, expected, canSend) => {
  const selection = [...clicks].reduce<string[]>((picked, id) => toggleChoice(picked, id, template), []);
  expect([selection.join(''), canSendChoices(selection.length, template)]).toEqual([expected, canSend]);
});
