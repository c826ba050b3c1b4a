/*
 * Shows a question with one button, sends the badge id from the page's query string when it is
 * pressed, and then swaps the question for a confirmation. The wrapping page supplies the texts,
 * the icon and the send function. A falsy result or an exception from that function leaves the
 * button in place and raises an error toast, so that the visitor can press again.
 */
import '../texts/register.ts';
import { useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { useRouter } from '#app/components/router.tsx';
import { getLogger } from '#app/helpers/logging.ts';
import { isRefusal } from '#app/helpers/refusal.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { parseQuery, queryValue } from '#app/helpers/urls/queryString.ts';
import { Page } from '#app/pages/page/Page.tsx';
import type { PageInputs } from '#app/types/pages.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { refreshUser } from '../shared/refreshUser.ts';

export type OptOutRouteProps = Pick<PageInputs, 'event' | 'user'>;

interface Texts {
  titleTextKey: string;
  messageTextKey: string;
}

interface OptOutPageProps extends OptOutRouteProps {
  className: string;
  icon: string;
  confirm: Texts;
  done: Texts;
  actionTextKey: string;
  /**
   * Shown when sending fails for a reason other than a refusal, which has a text of its own.
   */
  failureTextKey: string;
  /** Resolves with whether the server has done it. */
  send(rm: RequestManagers, badgeId: string): Promise<boolean | undefined>;
}

/** The page behind an opt-out link of an e-mail. The link names a badge, so nobody has to sign in. */
export function OptOutPage({
  event,
  user,
  className,
  icon,
  confirm,
  done,
  actionTextKey,
  failureTextKey,
  send,
}: OptOutPageProps) {
  const dispatch = useAppDispatch();
  const { translate } = useI18nResource();
  const badgeId = queryValue(parseQuery(useRouter().route.location.search), 'badgeid');
  // Holds the badge id rather than a flag, so that the page asks again if the URL changes to
  // another badge: after b1 is done, a URL with b2 makes isDone false.
  const [doneFor, setDoneFor] = useState<string>();
  // An undefined badge id would equal the initial state and pass for done, hence the first check.
  const isDone = doneFor !== undefined && doneFor === badgeId;
  const texts = isDone ? done : confirm;

  async function optOut() {
    if (!badgeId || !event.requestManagers) return;
    try {
      // False and undefined both count as refused, so an empty response never shows the
      // confirmation.
      if (!(await send(event.requestManagers, badgeId))) {
        renderToast(translate('registration.optout.refused'), 'error');
        return;
      }
      // Set before the refresh, so that the confirmation doesn't wait for it.
      setDoneFor(badgeId);
      // The badge may be the signed-in user's own.
      await dispatch(refreshUser({}));
    } catch (error) {
      getLogger('Data').error('opting out failed', error);
      // A refusal can also arrive as an exception, and then gets the same text as a falsy result.
      renderToast(translate(isRefusal(error) ? 'registration.optout.refused' : failureTextKey), 'error');
    }
  }

  return (
    <Page className={`optoutpage ${className}`} event={event} user={user}>
      <div className={`messagebloc-wrapper bloctheme event-${event.eventid}`}>
        <div className="messagebloc bloc-lightborder">
          <i className={`medallion ${isDone ? 'velmar-circle-check' : icon}`} aria-hidden="true" />
          <div className="message" aria-live="polite">
            <AppLabel component="h2" i18n={texts.titleTextKey} />
            <AppLabel
              component="p"
              i18n={badgeId ? texts.messageTextKey : 'registration.optout.incomplete'}
            />
          </div>
          {!isDone && (
            <div className="actions">
              <AsyncButton disabled={!badgeId} onClick={optOut}>
                <AppTextLabel i18n={actionTextKey} />
              </AsyncButton>
            </div>
          )}
        </div>
      </div>
    </Page>
  );
}
