/*
 * Hands testUserTour a speaker and the two live session paths expected.
 */
import { testUserTour } from './userTour.ts';

testUserTour('a speaker', 'Inès', ['/livesessionboard/:id', '/livesessionwall/:id']);
