/*
 * Renders the button that sends a pending meeting request again, or nothing when the event has no
 * mail template for it. The rule for the delay decides both whether the button is enabled and
 * which date its tooltip names. The sending itself is left to the actions passed in by the caller.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { getCalendarText } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import type { Meeting } from '#app/types/records.ts';
import { useWorkspace } from '../shell/partnerContext.ts';
import { sendAgainRule } from './sendAgainRule.ts';
import type { MeetingActions } from './useMeetingActions.ts';

interface SendAgainProps {
  meeting: Meeting;
  actions: MeetingActions;
  className?: string;
  withIcon?: boolean;
}

/** Reminds an attendee of a pending request, if the event has a mail for that and the delay has passed. */
export function SendAgainMeetingButton({ meeting, actions, className, withIcon }: SendAgainProps) {
  const { translate, i18n } = useI18nResource();
  const timeZone = useEventTimeZone();
  // This hook, like the two above it, must run before the early return, because React needs the
  // same hooks in the same order on each render.
  const config = useWorkspace().settings?.exhibitors?.businessMeetingConfig;
  if (!config?.sendRequestAgainMailTemplateId) return null;

  const { isAllowed, allowedFrom } = sendAgainRule(meeting, config.sendRequestAgainMinutesDelay, timeZone);
  const date = allowedFrom && getCalendarText(i18n, allowedFrom).toLowerCase();
  async function send() {
    // The success message depends on a truthy result, so a falsy one shows nothing from here.
    if (await actions.sendAgain(meeting))
      renderToast(translate('partnerwrk.contactagainmeeting.success'), 'success');
  }
  return (
    <AsyncButton
      className={className}
      disabled={!isAllowed}
      title={date && translate('partnerwrk.meetings.sendrequestagain.delay', { date })}
      onClick={send}
    >
      {withIcon && <i className="velmar-sync" aria-hidden="true" />}
      {translate('actions.contactagain')}
    </AsyncButton>
  );
}
