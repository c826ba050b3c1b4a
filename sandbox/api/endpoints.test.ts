/*
 * Runs the app's own endpoint functions over HTTP against a sandbox server, once with strict off
 * and once with it on. The test is one long story told by two users, ada and bo: they fill in
 * profiles, post and like, become contacts, arrange meetings, scan badges and plan business
 * meetings. Order matters, because later steps use ids that earlier ones created, such as the
 * thread, the message and the meeting. Many calls have no assertion of their own. The last line
 * covers them by requiring status 200 for the requests that the sandbox recorded.
 */
import { expect, it, onTestFinished } from 'vitest';
import { contactRequestApi } from '#app/data/endpoints/contactRequestApi.ts';
import { contentTemplateApi } from '#app/data/endpoints/contentTemplateApi.ts';
import { discussionThreadApi } from '#app/data/endpoints/discussionThreadApi.ts';
import { eventApi } from '#app/data/endpoints/eventApi.ts';
import { eventFrontApi } from '#app/data/endpoints/eventFrontApi.ts';
import { eventMessageApi } from '#app/data/endpoints/eventMessageApi.ts';
import { favoriteExhibitorApi } from '#app/data/endpoints/favoriteExhibitorApi.ts';
import { meetingApi } from '#app/data/endpoints/meetingApi.ts';
import { notificationApi } from '#app/data/endpoints/notificationApi.ts';
import { partnerFrontApi } from '#app/data/endpoints/partnerFrontApi.ts';
import { personApi } from '#app/data/endpoints/personApi.ts';
import { scanApi } from '#app/data/endpoints/scanApi.ts';
import { sessionApi } from '#app/data/endpoints/sessionApi.ts';
import { sessionMessageApi } from '#app/data/endpoints/sessionMessageApi.ts';
import { surveyAnswerApi } from '#app/data/endpoints/surveyAnswerApi.ts';
import { timeslotApi } from '#app/data/endpoints/timeslotApi.ts';
import { requestsTo } from '#app/testing/fakeUser.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { type Sandbox, startSandbox } from '../server.ts';
import { ids, testPlatform } from '../testPlatform.ts';

/**
 * These three are assigned again at the start of each run, so nothing may read them before the
 * test body has started the server.
 */
let sandbox: Sandbox;
let ada: RequestManagers;
let bo: RequestManagers;

/**
 * Reads the sandbox variable when called, not when defined, so it picks up the server of the
 * current run and the token that server issued.
 */
const requestsOf = async (personId: string) =>
  requestsTo(sandbox.url, ids.event, await sandbox.issueToken(personId));

/**
 * Taken once when the module loads, so both runs send the same instant.
 */
const now = new Date();
/**
 * The times carry no UTC offset. The object is spread into the acceptance and update bodies below,
 * so its keys must stay the names those requests use.
 */
const slot = { startDate: '2030-05-01T14:00:00', endDate: '2030-05-01T14:30:00' };
/**
 * The total count is requested explicitly because the person query below asserts totalCount.
 */
const query = { page: { index: 0, size: 10, returnTotalCount: true } };

it.each([false, true])('handles every request that the app makes, strict: %s', async (strict) => {
  sandbox = await startSandbox({ strict, pages: 'none', platform: testPlatform });
  // Registered straight after the start, so the server is closed even when a later assertion
  // throws.
  onTestFinished(() => sandbox.close());
  [ada, bo] = await Promise.all([requestsOf(ids.ada), requestsOf(ids.bo)]);
  // Gives direct access to the server's own store, to prepare records without going through a
  // request.
  const event = sandbox.platform.event('demo')!;
  const survey = event.put('survey', { title: 'How was it?' });
  const live = event.put('livesession', { sessionId: ids.talk, status: 'Published' });
  // The values must match the arguments of the two template calls below: the list is filtered by
  // companion and published, and the single template is also found by page and home.
  event.templates.push({
    id: ids.theme,
    application: 'companion',
    contentType: 'page',
    tinyUrl: 'home',
    state: 'published',
    config: {},
  });

  await eventApi.getEventIdFromKey(ada, 'demo');
  await eventApi.getEventDetail(ada);
  // Two names go in and one template is expected back, so the length of the result need not equal
  // that of the request.
  expect(await eventFrontApi.fieldtemplates(ada, ['Person', 'Session'])).toHaveLength(1);
  await eventFrontApi.fieldtemplate(ada, 'Person');
  await eventFrontApi.getLiveSessionStatus(ada, live.id);
  expect(await contentTemplateApi.listTemplates(ada, 'companion', 'published')).toHaveLength(1);
  await contentTemplateApi.getTemplate(ada, 'companion', 'page', 'home', 'published');
  await surveyAnswerApi.addSurveyAnswerLite(ada, survey.id, { stars: 5 }, now);
  // toMatchObject also compares array lengths, so this expects exactly one answer. The same holds
  // for the other lists checked this way.
  expect(await surveyAnswerApi.surveyAnswersDataSource(ada, survey.id).query()).toMatchObject([{ stars: 5 }]);

  await personApi.me(ada, 'fr', 'fr', ['exhibitorAccounts', 'exhibitorAccounts.exhibitor']);
  // The details are passed as JSON text, not as an object.
  await personApi.saveDetails(ada, '{"company":"Acme"}');
  await personApi.saveNetworkingPreferences(ada, { themes: [] });
  await personApi.allownetworking(ada, true);
  // The count is checked before cy is removed from the recommendations below.
  expect((await personApi.contactrecommandations(ada, now))?.recommandedContacts).toHaveLength(1);
  await personApi.fastcontactrecommandations(ada);
  await personApi.removeRecommandations(ada, ids.cy);
  await personApi.detail(ada, ids.bo);
  expect(await personApi.search(ada, 'bo acme')).toHaveLength(1);
  await personApi.registerDevice(ada, 'device', 'android', 'channel', now);
  expect(await personApi.personDataSource(ada).query(query)).toMatchObject({ totalCount: 2 });

  await sessionApi.registerToSession(ada, ids.talk);
  await sessionApi.unregisterToSession(ada, ids.talk);
  await sessionApi.recommendedSessions(ada, ids.talk);
  await favoriteExhibitorApi.addFavoriteExhibitor(ada, ids.exhibitor);
  await favoriteExhibitorApi.removeFavoriteExhibitor(ada, ids.exhibitor);
  // Removing a favourite doesn't delete its record. mark finds the one that the add created and
  // sets its status, so the list holds one Deleted entry instead of being empty.
  expect(await favoriteExhibitorApi.personFavoriteExhibitorDataSource(ada).query()).toMatchObject([
    { exhibitorId: ids.exhibitor, status: 'Deleted' },
  ]);

  const message = await eventMessageApi.addEventMessageLite(ada, 'Hello');
  // bo's like moves the count of ada's message from 0 to 1, which the next query checks before the
  // like is withdrawn.
  await personApi.addEntityToFavorite(bo, 'EventMessage', message.id);
  expect(await eventMessageApi.eventmessagesDataSource(ada).query()).toMatchObject([
    { text: 'Hello', likes: 1 },
  ]);
  await personApi.removeEntityFromFavorite(bo, 'EventMessage', message.id);
  await personApi.favorites(bo);
  await sessionMessageApi.sendSessionMessage(ada, ids.talk, 'A question', now);
  await sessionMessageApi.sessionMessagesDataSource(ada).query();

  // ada asks and bo accepts. Both steps must come before the contact list and the search, which
  // each expect one contact.
  await contactRequestApi.add(ada, ids.bo, 'Hello', now);
  await contactRequestApi.accept(bo, ids.ada);
  await contactRequestApi.received(bo, now);
  expect((await contactRequestApi.contactDataSource(ada).getAll()).data).toHaveLength(1);
  expect(await contactRequestApi.searchContacts(ada, 'bo')).toHaveLength(1);
  // The list must hold an entry by now, or reading the id on the next line throws.
  const [notification] = (await notificationApi.me(ada)) ?? [];
  await notificationApi.dismiss(ada, notification!.id);

  // Everything up to the meeting calls happens in this thread, so ada must already have one here.
  const [thread] = (await discussionThreadApi.me(ada)) ?? [];
  const threadId = thread!.id;
  // Builds the JSON text of a message's extended fields. withRequestedMeeting creates a meeting
  // only when the type in it is meetingrequest.
  const invitation = (type: string) => JSON.stringify({ type, payload: {} });
  const request = invitation('meetingrequest');
  const messageId = (await discussionThreadApi.sendmessage(ada, threadId, 'Coffee?', now, request))!;
  expect(await discussionThreadApi.threadmessages(bo, threadId)).toMatchObject([{ id: messageId }]);
  await discussionThreadApi.recentmessages(bo);
  expect((await timeslotApi.availableDates(ada, threadId, 2, 2)).length).toBeGreaterThan(0);
  // Read once and kept: the meeting's id serves the answers below, and the ids of its participants
  // serve the feedback.
  const [meeting] = (await meetingApi.me(bo)) ?? [];
  const requestedMeetingId = meeting!.id;
  // The same meeting is accepted and declined in turn through six endpoints. This checks that each
  // request is handled, even for a meeting already answered, and asserts no final status.
  await timeslotApi.acceptMeetingRequest(bo, { threadId, messageId, requestedMeetingId, ...slot });
  await timeslotApi.declineMeetingRequest(bo, requestedMeetingId, threadId, messageId, 'Sorry');
  await timeslotApi.acceptMeetingInvitation(bo, threadId, messageId, 'Yes', requestedMeetingId, null);
  await timeslotApi.declineMeetingInvitation(bo, threadId, messageId, 'No', requestedMeetingId);
  await meetingApi.acceptMeetingRequestV3(bo, requestedMeetingId, slot);
  await meetingApi.declineMeetingRequestV3(bo, requestedMeetingId, null);
  // A participation has an id of its own, distinct from the person's, and the calls below address
  // it by that id.
  const part = meeting!.meetingPersons!.find(({ personId }) => personId === ids.ada)!;
  await meetingApi.updateMeetingExhibitorAccount(ada, part.id, null);
  await meetingApi.sendMeetingFeedback(ada, part.id, { id: 'local', stars: 4 });
  await meetingApi.sendExhibitorMeetingFeedback(ada, ids.exhibitor, part.id, { id: 'local', stars: 5 });
  // Two feedbacks were sent for one participation, with 4 and then 5 stars. A single entry with 5
  // is expected, so the second must appear in place of the first.
  expect(await meetingApi.meetingFeedbacksDataSource(ada).query()).toMatchObject([{ stars: 5 }]);
  await meetingApi.exhibitorMeetingFeedbacks(ada, ids.exhibitor).entitytemplate(true);
  await meetingApi.cancelMeetingParticipation(ada, requestedMeetingId);

  const scan = await scanApi.addScan(ada, ids.exhibitor, 'BO-1', { note: 'n' }, now);
  await scanApi.updateScan(ada, ids.exhibitor, scan.id, { note: 'm' });
  // The lower bound lies one second before the scan's date, so the new lead falls after it. The
  // note must be the updated one.
  expect(await scanApi.myleads(ada, ids.exhibitor, new Date(now.getTime() - 1000))).toMatchObject([
    { note: 'm' },
  ]);
  // With ada's one lead as the only count, rankAmong gives 0 + 1 = 1, and one equal count is no
  // tie.
  expect(await scanApi.getRank(ada, ids.exhibitor)).toEqual({ rank: 1, exAequo: false });
  await scanApi.addScan(ada, null, 'unknown', {}, now);
  // An unrecognised badge still makes a lead, but without a person. The list for personal use must
  // not contain the exhibitor's lead either.
  expect((await scanApi.myleads(ada, null)).map(({ person }) => person ?? null)).toEqual([null]);

  const stand = ids.exhibitor;
  await partnerFrontApi.setExhibitorScanTemplate(ada, stand, { fields: [] });
  await partnerFrontApi.getExhibitorScanTemplate(ada, stand);
  expect(await partnerFrontApi.getExhibitorBusinessMeetingPersonCount(ada, stand, {})).toBe(1);
  await partnerFrontApi.getExhibitorBusinessMeetingPerson(ada, stand, { filters: { id: ids.bo } });
  await partnerFrontApi.getExhibitorBusinessMeetingStatus(ada, stand);
  const slots = await partnerFrontApi.getPartnerBusinessMeetingTimeslots(ada, stand);
  await partnerFrontApi.postPartnerBusinessMeetingTimeslots(ada, stand, slots.slice(0, 1));
  await partnerFrontApi.getExhibitorAccountForBusinessMeeting(ada, stand, '', {});
  // The accounts returned here are sent back as the staff of the request and of its later updates.
  const { data: staff } = await partnerFrontApi.getExhibitorAccounts(ada, stand, {});
  await partnerFrontApi.sendBusinessMeetingRequest(ada, stand, {
    personId: ids.bo,
    exhibitorAccounts: staff,
  });
  const { data: meetings } = await partnerFrontApi.getExhibitorBusinessMeetings(ada, stand, {});
  const businessMeeting = meetings[0]!.id;
  const update = { ...slot, exhibitorAccounts: staff };
  await partnerFrontApi.getBusinessMeetingTimeslots(ada, businessMeeting);
  await partnerFrontApi.editBusinessMeetingRequest(ada, stand, businessMeeting, update);
  await partnerFrontApi.acceptMeetingRequest(ada, stand, businessMeeting, update);
  await partnerFrontApi.sendRequestAgainBusinessMeetingRequest(ada, stand, businessMeeting, {});
  await partnerFrontApi.cancelMeeting(ada, stand, businessMeeting, {});
  await partnerFrontApi.cancelBusinessMeetingRequest(ada, stand, businessMeeting, {});
  // Still 1 after both cancellations, so a cancelled meeting stays in the count.
  expect(await partnerFrontApi.getExhibitorMeetingsCount(ada, stand, {})).toBe(1);

  // Comparing the filtered list with an empty array makes a failure print the offending requests.
  // Other success codes, such as 204, would fail here too.
  expect(sandbox.requests.filter(({ status }) => status !== 200)).toEqual([]);
});
