/*
 * Hands testUserTour a journalist, for whom only /me is expected.
 */
import { testUserTour } from './userTour.ts';

testUserTour('a journalist without networking', 'Tristan', ['/me']);
