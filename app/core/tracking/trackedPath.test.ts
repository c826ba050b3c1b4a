/*
 * Checks which query keys are dropped, whatever their case, and that a query emptied this way
 * still leaves its question mark.
 */
import { expect, it } from 'vitest';
import { trackedPath } from './trackedPath.ts';

it.each([
  ['/search', '', '/search'],
  ['/search', '?email=a%40b.c&x=1', '/search?x=1'],
  ['/register', '?Email=a', '/register?'],
  ['/unregister', '?badgeId=a&x=1', '/unregister?x=1'],
  ['/x', '?q=a%20b&LastName=c&q=d', '/x?q=a+b&q=d'],
])('%s%s is tracked as %s', (pathname, search, tracked) => {
  expect(trackedPath(pathname, search)).toBe(tracked);
});
