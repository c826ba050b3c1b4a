/*
 * Shows a survey one page at a time and, once the answer is sent, its end page in the same place.
 * The form reports its values and its validity, and the validity decides whether the user may go
 * on or send. Each page change clears that validity, so a new page has to report its own before it
 * can be left forwards. A failed sending leaves the user on the form, with the answers kept.
 */
import './SurveyAnswer.css';
import { useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { SimpleFadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { saveFailureTextKey } from '#app/components/overlays/failures.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import type { AnswerChange } from '#app/data/endpoints/ownSurveyAnswer.ts';
import { RefusedMark } from '#app/data/queue/RefusedTexts.tsx';
import { StorageFullError } from '#app/data/storage/browserDatabaseAdapter.ts';
import { EntityForm } from '#app/forms/EntityForm.tsx';
import type { FormState } from '#app/forms/formTypes.ts';
import { useBackButton } from '#app/forms/paged/useBackButton.ts';
import { computeAfresh } from '#app/forms/templates/computedProperties.ts';
import { useEventFormSettings } from '#app/forms/useEventFormSettings.ts';
import { useNextVisit } from '#app/forms/useNextVisit.ts';
import { usePageTurn } from '#app/forms/usePageTurn.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { scrollPageToTop } from '#app/pages/page/scrollPageToTop.ts';
import { ModalContent, ModalWithFooter } from '#app/shell/messages/modalLayout.tsx';
import { SurveyAnswerFooter } from './SurveyAnswerFooter.tsx';
import { SurveyEnd } from './SurveyEnd.tsx';
import { type SurveyAnswersSource, useSurveyAnswers } from './useSurveyAnswers.ts';

export interface SurveyAnswerProps extends SurveyAnswersSource {
  /** Sends the answer. A survey that saves on the fly also sends the answers so far at each change of page. */
  onValidate(change: AnswerChange): Promise<unknown>;
  onCompleted?(): void;
  /** Opens the survey afresh, for the next person. A modal closes instead. */
  startAgain?(): void;
  /** The end page has no close button. */
  disableCloseBtn?: boolean;
}

/** Pages through a survey's questions, sends the answer and thanks the user. */
export function SurveyAnswer(props: SurveyAnswerProps) {
  const { surveyDefinition: survey, onValidate } = props;
  const { template, formTemplate } = survey;
  const isSignedIn = useAppSelector(({ user }) => Boolean(user.currentUser));
  const { translate } = useI18nResource();
  const eventSettings = useEventFormSettings();
  const { answers, isRefused, origin, setAnswers, send } = useSurveyAnswers(props);
  // Undefined until the page on screen has reported, which counts as incomplete.
  const [formState, setFormState] = useState<FormState>();
  const [page, setPage] = useState(0);
  // Counts the refused attempts on this page. Any above zero shows the validation messages, and
  // each further one gives the form a new value to scroll to the first error by.
  const [refusals, setRefusals] = useState(0);
  const [failures, setFailures] = useState(0);
  const [isSending, setSending] = useState(false);
  const [isSent, setSent] = useState(false);
  // A refused answer brings the form back, even after it was sent.
  const ended = isSent && !isRefused;
  useNextVisit(ended, props.startAgain);

  // Runs at a change of page and at the end, using the same key as the transition below.
  const content = usePageTurn<HTMLElement>(ended ? 'end' : page, (element) => {
    scrollPageToTop(element);
    // Brings back into view a survey that is further down its page.
    element.focus();
  });

  // A form that is still computing is refused like an invalid one, as its values may yet change.
  function checkPage(): boolean {
    const isComplete = Boolean(formState?.isValid && !formState.isComputing);
    if (!isComplete) setRefusals(refusals + 1);
    return isComplete;
  }

  // Going forwards needs a complete page; going back does not. From page 1, an invalid form may
  // return to page 0 but not go on to page 2.
  function moveTo(index: number) {
    // Leaving the page would stop its upload.
    if (index > page ? !checkPage() : formState?.isComputing) return;
    setPage(index);
    setRefusals(0);
    // The state of the page just left would otherwise vouch for the new one.
    setFormState(undefined);
    // Partial answers are sent only where a later one takes their place. With multiple answers
    // allowed, each page change could leave a separate answer behind.
    const replacesEarlier = isSignedIn && !survey.allowMultipleAnswers;
    // Waits until the earlier answer has loaded. A failure here is just logged, since the user
    // goes on and the final sending includes these answers.
    if (survey.configuration?.saveOnTheFly && replacesEarlier && props.earlier.status === 'success') {
      send(onValidate).catch((error) =>
        getLogger('Data').warn('a partial survey answer was not sent', error),
      );
    }
  }

  // Passes page 0 during sending and at the end, as if there were no earlier page to return to.
  useBackButton(ended || isSending ? 0 : page, undefined, moveTo);

  async function validate() {
    if (!checkPage()) return;
    setSending(true);
    try {
      // Computed properties are worked out again from the current answers, so that what is sent
      // does not rest on an older result.
      await send(onValidate, computeAfresh(answers, formTemplate?.computedProperties));
    } catch (error) {
      // Gives the form a new captchaStamp after each failed sending.
      setFailures(failures + 1);
      // The queue reports a full device itself.
      if (!(error instanceof StorageFullError)) {
        renderToast(translate(saveFailureTextKey(error, 'survey.error')), 'error');
      }
      // Passes the failure on to the footer that called, and keeps the end page from showing.
      throw error;
    } finally {
      // Runs after success and failure alike, so the survey never stays locked in sending.
      setSending(false);
    }
    setSent(true);
  }

  // Stays empty unless the survey has both templates.
  const form = template && formTemplate && (
    <EntityForm
      {...eventSettings}
      entityName="SurveyAnswer"
      entityTemplate={template}
      entityFormTemplate={formTemplate.groups}
      computedProperties={formTemplate.computedProperties}
      applyComputedProperties={formTemplate.applyComputedProperties}
      showGroup={page}
      entityValue={answers}
      reload={origin}
      showValidations={refusals > 0}
      scrollFirstErrorInView={refusals}
      captchaStamp={failures}
      hasUnsavedChanges={() => false}
      onValueChanged={(value, state) => {
        setAnswers(value);
        setFormState(state);
      }}
      onValidationChanged={setFormState}
    />
  );

  return (
    <ModalWithFooter className="surveyanswer">
      <ModalContent>
        <TransitionGroup component="section" className="surveycontent" ref={content} tabIndex={-1}>
          <SimpleFadeTransition key={ended ? 'end' : page} exit={false}>
            <div
              className={classNames('surveygroup bloc-defaultbg', ended ? 'endpage' : 'modalcontentpadding')}
            >
              {isRefused && <RefusedMark />}
              {ended ? <SurveyEnd template={survey.surveyEndTemplate} answers={answers} /> : form}
            </div>
          </SimpleFadeTransition>
        </TransitionGroup>
      </ModalContent>
      <SurveyAnswerFooter
        survey={survey}
        page={page}
        ended={ended}
        isSending={isSending}
        onMove={moveTo}
        onValidate={validate}
        onClose={props.disableCloseBtn ? undefined : props.onCompleted}
      />
    </ModalWithFooter>
  );
}
