/*
 * Offers one select for the way a display enters and one for the way it leaves. A choice is merged
 * into the behaviour, so the other direction and any further settings of the same direction
 * survive.
 */
import type { TransitionName } from '#modules/livesession/shared/stepDocuments.ts';
import { SelectField } from '../editorFields.tsx';
import type { BehaviorOptionsEditorProps } from '../editorProps.ts';

const names: (TransitionName | '')[] = [
  '',
  'grow',
  'shrink',
  'slidetoleft',
  'slidetoright',
  'slidetotop',
  'slidetobottom',
];

/**
 * An empty name falls back to the label for fade, while 'grow' is labelled by the key ending in
 * `transition.grow`.
 */
const choices = names.map((value) => ({
  value,
  i18n: `livesessionboard.behavioreditor.step.transition.${value || 'fade'}`,
}));

export function BehaviorTransitionEditor({ behavior, behaviorChanged }: BehaviorOptionsEditorProps) {
  // May be undefined; spreading it then adds nothing, and the first choice creates the object.
  const transition = behavior?.transition;
  return (
    <div className="behaviortransitions">
      {(['enter', 'leave'] as const).map((direction) => (
        <SelectField
          key={direction}
          i18n={`livesessionboard.behavioreditor.step.transition${direction}`}
          choices={choices}
          value={transition?.[direction]?.name}
          onChange={(name) =>
            behaviorChanged({
              ...behavior,
              transition: { ...transition, [direction]: { ...transition?.[direction], name } },
            })
          }
        />
      ))}
    </div>
  );
}
