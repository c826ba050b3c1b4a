import { renderToast } from '#app/components/overlays/renderToast.ts';
import { eventCheckForUser } from '#app/core/event/eventCheckForUser.ts';
import { appsplashuserservice } from '#app/core/event/eventSplash.ts';
import { isProtected } from '#app/core/event/protectedEvent.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { delay } from '#app/helpers/async/delay.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import { isStorageAvailable } from '#app/helpers/storage/keyValueStorage.ts';
import { subjectOf } from '#app/signin/signedUser.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { AppThunk, GetState } from '#app/types/state.ts';
import { reconnectBackoff } from '../reconnectBackoff.ts';
import { appSplashActions } from '../splash/appSplashService.ts';
import {
  bootstrapCurrentUser,
  initCurrentUser,
  openUserRepository,
  setCurrentUser,
  watchQueue,
} from './currentUser.ts';
import { reloadLeftPage } from './leftPage.ts';
import { isOtherSubject, setOwnSubject } from './otherTabs.ts';
import { forgetUser, getRememberedDetail, getRememberedId, rememberDetail } from './rememberedUser.ts';

/** Determines the signed-in user: from the local database, else the server, else the cached last response. */

const accountExpands = [
  'exhibitorAccounts',
  'exhibitorAccounts.exhibitor',
  'exhibitorAccounts.exhibitor.badgeQuotaInfos',
];

const logger = getLogger('Data');

/** Tells after each wait whether the event was left: its person isn't the next event's. */
function watchLeaving(getState: GetState): () => boolean {
  const { eventid } = getState().event;
  return () => getState().event.eventid !== eventid;
}

export const checkCurrentUser = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const hasLeft = watchLeaving(getState);
  try {
    // A page that hosts the app without sign-in has visitors only.
    if (!window.disableAuthenticatedFeatures) await dispatch(findUser());
  } catch (error) {
    if (!hasLeft()) dispatch(offerRetry());
    throw error;
  } finally {
    if (!getState().user.currentUser) dispatch(watchQueue());
  }
  if (hasLeft()) return;
  dispatch({ type: 'USER_CHECKED' });
  dispatch(appSplashActions.unregisterService(appsplashuserservice));
};

/** A protected event can't open until the user check succeeds. */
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
  const hasLeft = watchLeaving(getState);
  await managers.oidcmgrInit;
  const readSubject = async () => subjectOf(await managers.oidcmgr.localUser());
  let subject = await readSubject();
  if (!subject) {
    // The server may still have a session of somebody.
    await managers.oidcmgr.getToken();
    subject = await readSubject();
  }
  if (hasLeft()) return;
  // The page still shows what another person has typed.
  if (user.currentUser && isOtherSubject(subject)) return dispatch(reloadLeftPage());
  setOwnSubject(subject);
  if (!subject) {
    if (eventid) forgetUser(eventid);
    if (managers.oidcmgr.hasOpenSignOut)
      renderToast(getI18nResource(getState()).translate('logout.unfinished'), 'error');
    return;
  }
  if (!eventid) return;
  const userId = getRememberedId(eventid, subject);
  if (!userId || !isStorageAvailable()) {
    logger.debug('loading user data from remote');
    const person = await dispatch(fetchUser());
    if (!hasLeft()) await dispatch(initCurrentUser(person));
    return;
  }
  const repository = await dispatch(openUserRepository(userId));
  if (hasLeft()) return;
  const [stored] = repository.userDetail.data;
  if (stored) {
    logger.debug('loading local user data');
    dispatch(setCurrentUser(stored, repository));
    // At start-up the event bootstrap does this; on a later sign-in the bootstrap has already finished.
    if (user.checked) eventCheckForUser(dispatch, getState);
    await dispatch(bootstrapCurrentUser());
    return;
  }
  logger.debug('loading user data from remote (no local data)');
  const person = await dispatch(fetchUserOrCached(eventid));
  if (person && !hasLeft()) await dispatch(initCurrentUser(person));
};

/** Fetches the user. If none is returned, renews the token once, as it may predate the registration. */
const fetchUser = (): AppThunk<Promise<UserDetail>> => async (_dispatch, getState) => {
  const { event, i18n } = getState();
  const managers = event.requestManagers;
  if (!managers) throw new Error('no request managers');
  const exhibitors = event.detail?.configuration?.exhibitors;
  const { personApi } = await import('#app/data/endpoints/personApi.ts');
  const request = async () => {
    const language = i18n.currentLanguageCode ?? 'en';
    const response = await personApi.me(
      managers,
      language,
      i18n.currentDateDisplayLanguageCode ?? language,
      exhibitors?.useExhibitorCockpit ? accountExpands : [],
    );
    // An empty body may come back as the raw Response.
    return response?.id ? response : undefined;
  };
  const person = (await request()) ?? (await managers.oidcmgr.refreshToken().then(request));
  if (!person) throw Object.assign(new Error('the server knows nobody for this account'), { status: 404 });
  return person;
};

const fetchUserOrCached =
  (eventId: string): AppThunk<Promise<UserDetail | undefined>> =>
  async (dispatch) => {
    try {
      const person = await dispatch(fetchUser());
      rememberDetail(eventId, person);
      return person;
    } catch (error) {
      const cached = getRememberedDetail(eventId);
      if (!cached) {
        logger.error('cannot find out who is signed in', error);
        if (!isRefusal(error)) dispatch(askAgain(eventId));
      }
      return cached;
    }
  };

const pauseAfter = reconnectBackoff();

/** Who is signed in must not stay a visitor because a response was lost. */
const askAgain =
  (eventId: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    // After a log-in, its dialog tells.
    if (!getState().user.checked)
      renderToast(getI18nResource(getState()).translate('error.dataload'), 'error');
    await delay(pauseAfter(0));
    const { event, user } = getState();
    if (event.eventid === eventId && !user.currentUser)
      dispatch(checkCurrentUser()).catch((error) => logger.error('error checking user', error));
  };
