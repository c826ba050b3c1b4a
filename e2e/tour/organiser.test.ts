/*
 * Hands testUserTour an organiser, for whom only /me is expected.
 */
import { testUserTour } from './userTour.ts';

testUserTour('an organiser', 'Judith', ['/me']);
