/*
 * Lets the user fill in the evaluation of a meeting and sends it through the action queue. The
 * outer component waits for the user and their participation; the form then works out the starting
 * record once and takes its fields from the event's template. Evaluations that were refused
 * earlier are merged into that record, so that nothing has to be typed again. The form reports
 * values and validity back into state, which the send step reads. After a successful send the
 * refused entries are discarded and the modal completes.
 */
import './meetingModals.css';
import { useMemo, useState } from 'react';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { meetingActions } from '#app/data/queue/actions/meetingActions.ts';
import { RefusedMark } from '#app/data/queue/RefusedTexts.tsx';
import { discardRefused, useRefused } from '#app/data/queue/refusedActions.ts';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { EntityForm } from '#app/forms/EntityForm.tsx';
import type { FormState } from '#app/forms/formTypes.ts';
import { trimTexts } from '#app/forms/trimTexts.ts';
import { useEventFormSettings } from '#app/forms/useEventFormSettings.ts';
import { useAppDispatch, useAppSelector } from '#app/helpers/storeHooks.ts';
import { ModalContent, ModalFooter, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import type { PageDataContext } from '#app/types/pages.ts';
import type { Meeting, MeetingFeedbackRecord, MeetingPerson } from '#app/types/records.ts';
import type { CurrentUser, DismissProps } from '#app/types/state.ts';
import { reportNotSaved } from './failures.ts';
import { feedbackOf, participationOf } from './participation.ts';

export interface MeetingFeedbackProps extends DismissProps {
  meeting: Meeting;
  datacontext?: PageDataContext | undefined;
}

/** The user's evaluation of a meeting, in the form that the organiser or the exhibitor has defined. */
export function MeetingFeedback(props: MeetingFeedbackProps) {
  const user = useAppSelector((state) => state.user.currentUser);
  const me = participationOf(props.meeting, user?.detail.id);
  // The form computes its initial state from both values, so it must not mount before they exist.
  // Until then nothing is rendered.
  return user && me ? <FeedbackForm {...props} user={user} me={me} /> : null;
}

/** The template's fields, without the platform's own. */
function useFeedbackTemplate(name: string) {
  const template = useEventData((data) => findFieldTemplate(data, name)?.template, [name]);
  // Filtering makes a new object each time; the memo keeps the same one until the stored template
  // changes.
  return useMemo(
    () => template && { ...template, fields: template.fields.filter(({ isStatic }) => !isStatic) },
    [template],
  );
}

type FeedbackFormProps = MeetingFeedbackProps & { user: CurrentUser; me: MeetingPerson };

function FeedbackForm({ user, me, datacontext, onCompleted }: FeedbackFormProps) {
  const dispatch = useAppDispatch();
  const texts = useI18nResource();
  const eventSettings = useEventFormSettings();
  // Computed once on opening. A later sync must not replace it, because it is sent along as the
  // state from which the user started.
  const [opened] = useState(() => feedbackOf(me, user.detail, user.data));
  const template = useFeedbackTemplate(opened.templateName);
  // The queue may hold refused evaluations of other meetings too, so only those for this
  // participation are kept.
  const refused = useRefused('sendmeetingfeedback').filter(
    ({ payload }) => payload.feedback.meetingPersonId === me.id,
  );
  const lastRefused = refused.at(-1);
  // Fields of the last refused evaluation win over the opened record: a field with 2 in the record
  // and 4 in the refused one starts as 4. Without a refusal, the spread of undefined adds nothing.
  const [record, setRecord] = useState({ ...opened.record, ...lastRefused?.payload.feedback });
  const [formState, setFormState] = useState<FormState>();
  // A counter instead of a flag: going from 1 to 2 makes the form scroll to the first error again,
  // which a value that stays true could not do.
  const [refusals, setRefusals] = useState(0);
  // Must stay below the hooks, which have to run in the same order on every render.
  if (!template) return <ErrorState />;

  async function send() {
    // Also stops a send before the form has reported any state, as undefined counts as invalid.
    if (!formState?.isValid) return setRefusals(refusals + 1);
    try {
      const feedback = trimTexts(record) as MeetingFeedbackRecord;
      // After a refusal, the starting point is the one that the refused evaluation carried, not
      // the record as it is now.
      const earlier = lastRefused ? lastRefused.payload.earlier : opened.record;
      await dispatch(meetingActions.sendMeetingFeedback(feedback, earlier));
      // Discarded only once the new evaluation has gone through. If sending fails, the refused
      // ones remain and can fill the form next time.
      await discardRefused(refused);
      onCompleted(true);
    } catch (error) {
      reportNotSaved(texts, 'send meeting feedback error', error);
    }
  }

  return (
    <ModalWithFooter className="meetingdetail meetingmodal">
      <ModalContent>
        {refused.length > 0 && <RefusedMark />}
        <EntityForm
          {...eventSettings}
          entityName="MeetingFeedback"
          entityTemplate={template}
          entityValue={record}
          datacontext={datacontext}
          showValidations={refusals > 0}
          scrollFirstErrorInView={refusals}
          onValidationChanged={setFormState}
          onValueChanged={(entity, state) => {
            setRecord(entity as MeetingFeedbackRecord);
            setFormState(state);
          }}
        />
      </ModalContent>
      <ModalFooter>
        <AsyncButton disabled={formState?.isComputing} onClick={send}>
          {texts.translate('actions.validate')}
        </AsyncButton>
      </ModalFooter>
    </ModalWithFooter>
  );
}
