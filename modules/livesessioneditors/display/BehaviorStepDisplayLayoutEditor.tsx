/*
 * Offers no columns or one of two splits as toggle buttons, and completes as soon as one is
 * pressed. The choice goes to the host through patch as a change to the layout field alone;
 * completion carries no value.
 */
import './BehaviorStepDisplayLayoutEditor.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { DismissProps } from '#app/types/state.ts';
import type { StepDisplay } from '#modules/livesession/shared/stepDocuments.ts';

interface LayoutEditorProps extends DismissProps {
  stepdisplay?: StepDisplay | null;
  patch(change: StepDisplay): void;
}

const layoutTypes = [null, 'split30', 'split50'] as const;

export function BehaviorStepDisplayLayoutEditor({ stepdisplay, patch, onCompleted }: LayoutEditorProps) {
  const layout = stepdisplay?.layout;
  // A display without a layout, or a layout without a type, selects the null choice.
  const current = layout?.type || null;

  function choose(type: (typeof layoutTypes)[number]) {
    // Null clears the whole layout. Otherwise the other fields survive: { type: 'split50', gap: 2
    // } with 'split30' becomes { type: 'split30', gap: 2 }.
    patch({ layout: type && { ...layout, type } });
    onCompleted();
  }

  return (
    <div className="layouteditor">
      {layoutTypes.map((type) => (
        <button
          key={type ?? 'none'}
          type="button"
          className={classNames('layoutchoice plainbtn', type === current && 'selected')}
          aria-pressed={type === current}
          onClick={() => choose(type)}
        >
          <span className={classNames('layoutchoice-thumbnail', type)} />
          <AppTextLabel i18n={`livesessionboard.behavioreditor.step.layout.${type ?? 'none'}`} />
        </button>
      ))}
    </div>
  );
}
