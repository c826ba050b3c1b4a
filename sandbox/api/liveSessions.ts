/*
 * Merges the organiser and attendee routes of live sessions; for an identical key, the attendee's
 * wins.
 */
import { attendeeRoutes } from '../live/attendeeRoutes.ts';
import { organiserRoutes } from '../live/organiserRoutes.ts';
import type { FeatureRoutes } from '../routes.ts';

export const routes: FeatureRoutes = { event: { ...organiserRoutes, ...attendeeRoutes } };
