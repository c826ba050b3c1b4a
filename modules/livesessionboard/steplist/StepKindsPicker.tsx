/*
 * Lets the user pick a step kind and passes it to onCompleted. A single record drives the list:
 * its keys are the kinds, its values the icons, and the lowercased key forms the text keys, so
 * ClosedQuestion reads livesessionboard.stepkind.closedquestion. Since the record is typed over
 * StepKind, a kind added to that type does not compile until it has an icon here.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { DismissProps } from '#app/types/state.ts';
import type { StepKind } from '#modules/livesession/shared/stepDocuments.ts';
import { Choice, ChoiceList } from '#modules/livesessioneditors/shared/ChoiceList.tsx';

/** In the order in which they are offered. */
const kindIcons: Record<StepKind, string> = {
  Display: 'velmar-presentation',
  Poke: 'velmar-pointer',
  ClosedQuestion: 'velmar-chart-column',
  OpenTextQuestion: 'velmar-message-square-text',
  OpenTextKeyword: 'velmar-cloud',
  Keywords: 'velmar-tags',
};

export function StepKindsPicker({ onCompleted }: DismissProps<StepKind>) {
  return (
    <ChoiceList>
      {(Object.keys(kindIcons) as StepKind[]).map((kind) => (
        <Choice key={kind} icon={kindIcons[kind]} onChoose={() => onCompleted(kind)}>
          <AppTextLabel className="title" i18n={`livesessionboard.stepkind.${kind.toLowerCase()}`} />
          <AppTextLabel
            className="description"
            i18n={`livesessionboard.stepkind.${kind.toLowerCase()}.desc`}
          />
        </Choice>
      ))}
    </ChoiceList>
  );
}
