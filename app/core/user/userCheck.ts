import { eventCheckForUser } from '#app/core/event/eventCheckForUser.ts';
import { appsplashuserservice } from '#app/core/event/eventSplash.ts';
import { isProtected } from '#app/core/event/protectedEvent.ts';
import { personApi } from '#app/data/endpoints/personApi.ts';
import { isStorageAvailable } from '#app/helpers/keyValueStorage.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import { appSplashActions } from '../splash/appSplashService.ts';
import {
  bootstrapCurrentUser,
  initCurrentUser,
  openUserRepository,
  setCurrentUser,
  watchQueue,
} from './currentUser.ts';
import { setOwnSubject, subjectOf } from './otherTabs.ts';
import { getRememberedDetail, getRememberedId, rememberDetail } from './rememberedUser.ts';

/** Finds out who is signed in: from the device first, then from the server, then from its last answer. */

const accountExpands = [
  'exhibitorAccounts',
  'exhibitorAccounts.exhibitor',
  'exhibitorAccounts.exhibitor.badgeQuotaInfos',
];

const logger = getLogger('Data');

export const checkCurrentUser = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  try {
    // A page that hosts the app without sign-in has visitors only.
    if (!window.disableAuthenticatedFeatures) await dispatch(findUser());
  } catch (error) {
    dispatch(offerRetry());
    throw error;
  } finally {
    if (!getState().user.currentUser) dispatch(watchQueue());
  }
  dispatch({ type: 'USER_CHECKED' });
  dispatch(appSplashActions.unregisterService(appsplashuserservice));
};

/** A protected event can't open without the answer. */
const offerRetry = (): AppThunk => (dispatch, getState) => {
  const { detail, eventReady } = getState().event;
  if (!isProtected(detail) || eventReady) return;
  const onRetry = async () => {
    dispatch(appSplashActions.progress(appsplashuserservice, { hasError: false }));
    try {
      await dispatch(checkCurrentUser());
      await eventCheckForUser(dispatch, getState);
    } catch (error) {
      logger.error('error checking user', error);
    }
  };
  dispatch(
    appSplashActions.registerService(appsplashuserservice, {
      hasError: true,
      message: 'sync.error',
      onRetry,
    }),
  );
};

const findUser = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const { event, user } = getState();
  const { eventid, requestManagers: managers } = event;
  if (!managers?.oidcmgr) throw new Error('no oidc mgr');
  await managers.oidcmgrInit;
  const account = await managers.oidcmgr.localUser();
  const subject = subjectOf(account);
  setOwnSubject(subject);
  if (!subject) {
    await managers.oidcmgr.getToken();
    return;
  }
  if (!eventid) return;
  const userId = getRememberedId(eventid, subject);
  if (!userId || !isStorageAvailable()) {
    logger.debug('loading user data from remote');
    await dispatch(initCurrentUser(await dispatch(askForPerson())));
    return;
  }
  const repository = await dispatch(openUserRepository(userId));
  const [stored] = repository.userDetail.data;
  if (stored) {
    logger.debug('loading local user data');
    dispatch(setCurrentUser(stored, repository));
    // At the start the event's own bootstrap does this; whoever signs in later finds it over.
    if (user.checked) eventCheckForUser(dispatch, getState);
    await dispatch(bootstrapCurrentUser());
    return;
  }
  logger.debug('loading user data from remote (no local data)');
  const person = await dispatch(askForPersonOrRecall(eventid));
  if (person) await dispatch(initCurrentUser(person));
};

/** The person as the server knows them. A token from before their registration is renewed once. */
const askForPerson = (): AppThunk<Promise<UserDetail>> => async (_dispatch, getState) => {
  const { event, i18n } = getState();
  const managers = event.requestManagers;
  if (!managers) throw new Error('no request managers');
  const exhibitors = event.detail?.configuration?.exhibitors;
  const ask = async () => {
    const language = i18n.currentLanguageCode ?? 'en';
    const answer = await personApi.me(
      managers,
      language,
      i18n.currentDateDisplayLanguageCode ?? language,
      exhibitors?.useExhibitorCockpit ? accountExpands : [],
    );
    // An answer without a person may still be the bare response.
    return answer?.id ? answer : undefined;
  };
  const person = (await ask()) ?? (await managers.oidcmgr.refreshToken().then(ask));
  if (!person) throw new Error('the server knows nobody for this account');
  return person;
};

const askForPersonOrRecall =
  (eventId: string): AppThunk<Promise<UserDetail | undefined>> =>
  async (dispatch) => {
    try {
      const person = await dispatch(askForPerson());
      rememberDetail(eventId, person);
      return person;
    } catch (error) {
      const recalled = getRememberedDetail(eventId);
      if (!recalled) logger.error('cannot find out who is signed in', error);
      return recalled;
    }
  };
