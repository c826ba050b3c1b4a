/*
 * Lists the items of the current template whose ids are in the device's answer, so an item that
 * has left the template is no longer shown.
 */
import './answerForms.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { ContentProps } from '../display/displayTypes.ts';

/** The choices that this device has picked, in the template's order. */
export function UserAnswerDisplay({ currentStep, currentStepAnswers, displayBloc }: ContentProps) {
  const { translateBag } = useI18nResource();
  // One answer is enough, since the kinds that offer this content are answered once. Without an
  // answer, the filter below keeps nothing and the list is empty.
  const selected = currentStepAnswers?.[0]?.answer?.selected;
  const items = currentStep.template?.items?.filter(({ id }) => selected?.includes(id));
  return (
    <div className="answers user-answer" role="status">
      <AppTextLabel component="p" i18n="livesession.user.answer" />
      <ul className="user-answer-items">
        {items?.map(({ id, title }) => (
          <li key={id} className="bloctheme bloc-accent" style={displayBloc.itemStyle ?? undefined}>
            <i className="velmar-circle-check" aria-hidden="true" />
            {translateBag(title)}
          </li>
        ))}
      </ul>
    </div>
  );
}
