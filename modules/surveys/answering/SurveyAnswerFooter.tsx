/*
 * Renders the row of buttons under a survey: back and forward through the groups of its form
 * template, validation on the last group and closing after the end. It keeps no state: the page
 * and the ended flag arrive as props, and each click leaves through a callback for the parent to
 * act on. Button texts prefer the survey's custom labels and fall back to the app's translations.
 */
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { textIn } from '#app/helpers/texts/textIn.ts';
import { ModalFooter } from '#app/shell/messages/modalLayout.tsx';
import type { SurveyButton, SurveyDefinition } from '#app/types/surveys.ts';

interface SurveyAnswerFooterProps {
  survey: SurveyDefinition;
  page: number;
  ended: boolean;
  /** Leaving the last page now would let the answer be sent twice, or be overwritten by a partial one. */
  isSending: boolean;
  onMove(page: number): void;
  onValidate(): Promise<void>;
  onClose: (() => void) | undefined;
}

export function SurveyAnswerFooter({
  survey,
  page,
  ended,
  isSending,
  onMove,
  onValidate,
  onClose,
}: SurveyAnswerFooterProps) {
  const { translateCustom, i18n } = useI18nResource();
  const groups = survey.formTemplate?.groups ?? [];
  const group = groups[page];
  // A page outside the groups has nothing to move between. An ended survey has no button except
  // close, so without `onClose` the footer is left out.
  if (!group || (ended && !onClose)) return null;

  const label = (button: SurveyButton, textKey: string) => {
    // The group's label is tried before the survey's, so one page can override the general text. A
    // label without text in the current language is skipped: a group text in French only gives way
    // to the survey's English one for an English reader.
    const custom = [group, survey.configuration].map((owner) => owner?.customlabels?.[button]);
    return translateCustom(
      textKey,
      custom.find((text) => textIn(text, i18n.currentLanguageCode)),
    );
  };

  // Pages count from 0: with three groups, pages 0 and 1 offer next, and page 2 offers validate.
  // On the last page the previous button is the only way to another page, so it is the one that
  // `isSending` disables.
  return (
    <ModalFooter>
      {!ended && page > 0 && (
        <button type="button" className="prev lightbtn" disabled={isSending} onClick={() => onMove(page - 1)}>
          <i className="velmar-chevron-left" aria-hidden />
          {label('btnprev', 'survey.previous')}
        </button>
      )}
      <div className="middle" />
      {ended ? (
        <button type="button" className="send" onClick={() => onClose?.()}>
          {label('btnclose', 'survey.close')}
        </button>
      ) : page < groups.length - 1 ? (
        <button type="button" className="next lightbtn" onClick={() => onMove(page + 1)}>
          {label('btnnext', 'survey.next')}
          <i className="velmar-chevron-right" aria-hidden />
        </button>
      ) : (
        <AsyncButton className="send" onClick={onValidate}>
          {label('btnvalidate', 'survey.validate')}
        </AsyncButton>
      )}
    </ModalFooter>
  );
}
