import '#app/data/queue/texts/register.ts';
import { saveFailureTextKey, showLoadFailure } from '#app/components/overlays/failures.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { readAgain } from '#app/core/user/readAgain.ts';
import { sessionApi } from '#app/data/endpoints/sessionApi.ts';
import { sessionActions as queued } from '#app/data/queue/actions/sessionRegistrationQueue.ts';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { notifyUserDataChanged, requireRequestManagers } from '#app/data/queue/queueAction.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { unlessDone } from '#app/helpers/async/unlessDone.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { Session } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import { loadSurveys } from './otherFeatures.ts';
import { requireAttendee } from './requireAttendee.ts';
import { getSessionSurvey, isAllowed } from './sessionHelpers.ts';

/**
 * Adds sessions to the user's agenda, removes them, and opens their evaluation. A session with a quota goes straight
 * to the server, which may refuse it; any other goes through the action queue, and so works offline.
 */

const logger = getLogger('Data');

/** The rejection of `register`: one of `registrationErrorCodes`, or -1 for any other failure. */
export interface RegistrationFailure {
  code: number;
}

const unknownFailure: RegistrationFailure = { code: -1 };

type Anchor = Element | null | undefined;

const findRegistration = (data: UserRepository, sessionId: string) =>
  data.registeredSessions.findOne({ sessionId, personId: data.userId });

/**
 * Counts a seat that the user has taken (1) or given back (-1) in the event's data, where the next sync brings the
 * server's count: without this, nobody could take back the last seat of a session that they left by mistake.
 */
const countSeat =
  (sessionId: string, change: 1 | -1): AppThunk =>
  (dispatch, getState) => {
    const { data } = getState().event;
    const session = data?.sessions.findOne({ id: sessionId });
    if (!data || !session) return;
    const { registered, placesAvailable } = session;
    if (registered != null) session.registered = registered + change;
    if (placesAvailable != null) session.placesAvailable = placesAvailable - change;
    data.sessions.update(session);
    dispatch({ type: 'EVENT_DATACHANGED', payload: {} });
  };

/** The response to a running sync may still lack what the platform has accepted, so the sync replays it. */
const tellSyncs = (
  { eventId }: UserRepository,
  type: 'registertosession' | 'unregistertosession',
  sessionId: string,
) => actionQueue.queueAdd$.emit({ type, payload: { eventId, sessionId } });

/** Asks the platform whether the session is in the user's agenda. */
const isInAgenda =
  (data: UserRepository, sessionId: string): AppThunk<Promise<boolean>> =>
  async (dispatch) => {
    await dispatch(readAgain('syncUserSessions'));
    return findRegistration(data, sessionId)?.status === 'Active';
  };

const registerAtOnce =
  (data: UserRepository, sessionId: string): AppThunk<Promise<undefined>> =>
  async (dispatch, getState) => {
    async function register() {
      const response = await sessionApi.registerToSession(requireRequestManagers(getState), sessionId);
      if (response?.code) throw response;
    }
    try {
      await unlessDone(register, () => dispatch(isInAgenda(data, sessionId)));
    } catch (error) {
      logger.warn(`the registration to session ${sessionId} failed`, error);
      const { code } = error as Partial<RegistrationFailure>;
      return Promise.reject(code ? { code } : unknownFailure);
    }

    tellSyncs(data, 'registertosession', sessionId);
    const stored = findRegistration(data, sessionId);
    if (stored) data.registeredSessions.update(Object.assign(stored, { status: 'Active' }));
    else data.registeredSessions.insert({ sessionId, personId: data.userId, status: 'Active' });
    // The server has the registration, so views show it whether or not the save succeeds.
    notifyUserDataChanged(dispatch);
    dispatch(countSeat(sessionId, 1));
    data
      .save()
      .catch((error) => logger.error(`the registration to session ${sessionId} was not saved`, error));
    return undefined;
  };

const refuseToLeave =
  (textKey: string): AppThunk<Promise<never>> =>
  (_dispatch, getState) => {
    renderToast(getI18nResource(getState()).translate(textKey), 'error');
    return Promise.reject(false);
  };

const unregisterAtOnce =
  (data: UserRepository, sessionId: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      await unlessDone(
        () => sessionApi.unregisterToSession(requireRequestManagers(getState), sessionId),
        async () => !(await dispatch(isInAgenda(data, sessionId))),
      );
    } catch (error) {
      logger.error(`leaving session ${sessionId} failed`, error);
      return dispatch(refuseToLeave(saveFailureTextKey(error, 'refused.session.unregister')));
    }
    tellSyncs(data, 'unregistertosession', sessionId);
    data.registeredSessions.removeWhere((registration) => sameId(registration.sessionId, sessionId));
    notifyUserDataChanged(dispatch);
    dispatch(countSeat(sessionId, -1));
    await data.save();
  };

export const sessionActions = {
  /** Also resolves when it only prompts the user to sign in or register. Rejects with a `RegistrationFailure`. */
  register:
    (_i18nresource: unknown, anchor: Anchor, session: Session): AppThunk<Promise<true | undefined>> =>
    async (dispatch) => {
      const user = dispatch(requireAttendee('sessionfavorite', anchor));
      if (!user) return true;
      const { id, quota, registered = 0 } = session;
      if (!isAllowed(session, user.detail) || (quota && registered >= quota)) {
        return Promise.reject(unknownFailure);
      }
      if (quota) return dispatch(registerAtOnce(user.data, id));
      await dispatch(queued.register(id));
      return true;
    },

  /** Rejects with false, and tells the user why, when the session was attended or when the server call fails. */
  unregister:
    (_anchor: Anchor, { id, quota }: Session): AppThunk<Promise<true>> =>
    async (dispatch, getState) => {
      const data = getState().user.currentUser?.data;
      if (!data) {
        logger.info('no user data initialized');
        return Promise.reject('no user data initialized');
      }
      if (findRegistration(data, id)?.participationDate) {
        logger.info('it is forbidden to unsubscribe from a session that has been attended');
        return dispatch(refuseToLeave('refused.session.attended'));
      }
      await (quota ? dispatch(unregisterAtOnce(data, id)) : dispatch(queued.unregister(id)));
      return true;
    },

  evaluate:
    (anchor: Anchor, session: Session): AppThunk =>
    (dispatch, getState) => {
      const { data } = getState().event;
      const survey = data && getSessionSurvey(data, session);
      if (!survey) return;
      if (!survey.allowAnonymous && !dispatch(requireAttendee('sessionevaluation', anchor))) return;
      loadSurveys()
        .then(({ surveysActions: { showSurveyAction } }) =>
          dispatch(showSurveyAction('sessionevaluation.evaluate', survey, 'Session', session.id)),
        )
        .catch((error) => {
          logger.error(`the evaluation of session ${session.id} cannot be opened`, error);
          showLoadFailure(getI18nResource(getState()));
        });
    },
};
