/*
 * Runs each pair of a live and a viewer through both access checks, so that their differences show
 * side by side. `checkUserState` gives the text key of a refusal, or undefined for who may enter,
 * while `showsTeaser` also depends on whether the live has started. An attendee before the start
 * is thus not refused, yet sees no teaser.
 */
import { expect, test } from 'vitest';
import type { LiveSessionStatus } from '#app/data/endpoints/eventFrontApi.ts';
import { checkUserState, type LiveViewer, showsTeaser } from './liveAccess.ts';

const visitor = { isSignedIn: false, isSpeaker: false, isRegistered: false, knowsSession: true };
const attendee = { ...visitor, isSignedIn: true };
const speaker = { ...attendee, isSpeaker: true };
const restricted = { onlyForRegistered: true };

test.each<[string, LiveSessionStatus, LiveViewer, refusal: string | undefined, teaser: boolean]>([
  ['a visitor', {}, visitor, 'livesession.pleaselogin', false],
  ['a visitor of an open live', { allowAnonymous: true }, visitor, undefined, true],
  ['an attendee who is not registered', restricted, attendee, 'livesession.pleaseregister', false],
  ['a registered attendee', restricted, { ...attendee, isRegistered: true }, undefined, true],
  [
    'a session missing locally',
    restricted,
    { ...attendee, knowsSession: false },
    'livesession.pleaseregister',
    true,
  ],
  [
    'a live without a session',
    { ...restricted, sessionId: undefined },
    { ...attendee, knowsSession: false },
    undefined,
    true,
  ],
  ['an attendee before the start', { isActive: false }, attendee, undefined, false],
  ['a speaker before the start', { ...restricted, isActive: false }, speaker, undefined, true],
  ['a speaker of a draft', { status: 'Draft' }, speaker, undefined, false],
])('%s', (_name, changes, viewer, refusal, teaser) => {
  // The changes come last, so an explicit `sessionId: undefined` replaces `s1` and makes a live
  // without a session.
  const live: LiveSessionStatus = { status: 'Published', isActive: true, sessionId: 's1', ...changes };
  expect([checkUserState(live, viewer), showsTeaser(live, viewer)]).toEqual([refusal, teaser]);
});
