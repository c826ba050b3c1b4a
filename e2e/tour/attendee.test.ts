/*
 * Hands testUserTour an attendee and the four paths expected for them.
 */
import { testUserTour } from './userTour.ts';

testUserTour('an attendee', 'Camille', ['/me/networking/meetings', '/attendees', '/myagenda', '/unregister']);
