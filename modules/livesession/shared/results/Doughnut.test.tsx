// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { textsOf } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { Doughnut } from './Doughnut.tsx';

/**
 * The share is a part of total, which can be smaller than the sum of the votes.
 */
const item = (id: string, votes: number, total: number) => ({
  id,
  title: id,
  color: '#000',
  votes,
  share: votes / total,
});

// Both cases have slices of 0.75 and 0.25. With a total of 4 the shares are the same, so
// percentages appear; with 3, the share of a is 1, more than its slice, so votes appear.
it.each([
  ['the parts of all votes', 4, ['75%', '25%'], 'a: 75%, b: 25%'],
  ['the votes where people have several', 3, ['3', '1'], 'a: 3, b: 1'],
])('labels its slices with %s', async (_name, total, labels, summary) => {
  await renderInApp(<Doughnut items={[item('a', 3, total), item('b', 1, total)]} total={total} showLegend />);
  expect(textsOf('.livepie-label')).toEqual(labels);
  screen.getByRole('img', { name: summary });
});
