/*
 * Shows a behaviour's displays as tabs, each with its editable preview and, where one is defined,
 * a list for the background. Preview and list both report a whole changed display, which is merged
 * into the behaviour and passed up through `behaviorChanged`. The same component serves the panel
 * and the full-screen modal; only the `fullscreen` flag and what the size button does differ.
 */
import { useState } from 'react';
import { Tabs } from '#app/components/controls/Tabs.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { DismissProps } from '#app/types/state.ts';
import type { DisplayName, StepDisplay } from '#modules/livesession/shared/stepDocuments.ts';
import { IconButton } from '../../controls/IconButton.tsx';
import { BehaviorStepDisplaySectionEditor } from '../../display/BehaviorStepDisplaySectionEditor.tsx';
import { BehaviorStepDisplayPreview, type PreviewProps } from '../preview/BehaviorStepDisplayPreview.tsx';
import { useFollowingModal } from '../useFollowingModal.ts';
import type { BehaviorEditorProps } from './behaviorProps.ts';

/**
 * The ids keep their capitals because they index `behaviorDef`, while the text keys are lower
 * case: 'afterEnd' is labelled by the key ending in `step.afterend`.
 */
const displayTabs = (['display', 'afterAnswer', 'afterEnd'] as const).map((id) => ({
  id,
  label: <AppTextLabel i18n={`livesessionboard.behavioreditor.step.${id.toLowerCase()}`} />,
}));

/** Lists the background's items; the other areas are edited in the preview. */
function BehaviorStepDisplayEditor({ stepdisplay, stepdisplaydef, onDisplayUpdate, ...props }: PreviewProps) {
  // Among the step kinds, only second screens define a background, and only for 'display', so the
  // other tabs end with the preview.
  if (!stepdisplaydef.background) return null;
  return (
    <BehaviorStepDisplaySectionEditor
      {...props}
      section={stepdisplay?.background}
      sectiondef={stepdisplaydef.background}
      sectionkind="background"
      onSectionUpdate={(background) => onDisplayUpdate({ ...stepdisplay, background })}
    />
  );
}

function Displays({
  onToggleSize,
  ...props
}: BehaviorEditorProps & { fullscreen: boolean; onToggleSize(): void }) {
  const { behavior, behaviorDef, behaviorChanged, fullscreen } = props;
  // Local to each instance: the full-screen copy opens on 'display', whichever tab the panel
  // shows, and closing it leaves the panel's tab alone.
  const [kind, setKind] = useState<DisplayName>('display');
  // Undefined when the kind of step lacks this display. Then `display` is undefined too, and the
  // tabs stay without content.
  const stepdisplaydef = behaviorDef[kind];
  const display = stepdisplaydef && {
    ...props,
    kind,
    stepdisplaydef,
    stepdisplay: behavior?.[kind],
    // Replaces just this display; the transition and the other displays are carried over from the
    // current behaviour.
    onDisplayUpdate: (changed: StepDisplay) => behaviorChanged({ ...behavior, [kind]: changed }),
  };
  // The key on the preview mounts a new one for each tab, so edit mode is off again after a
  // switch.
  return (
    <div className="behaviordisplays">
      <IconButton
        icon={fullscreen ? 'velmar-dialog-cancel' : 'velmar-monitor'}
        i18n={fullscreen ? 'actions.close' : 'livesessioneditors.fullscreen'}
        onClick={() => onToggleSize()}
      />
      <Tabs tabs={displayTabs.filter(({ id }) => behaviorDef[id])} selected={kind} onSelect={setKind}>
        {display && <BehaviorStepDisplayPreview key={kind} {...display} />}
        {display && <BehaviorStepDisplayEditor {...display} />}
      </Tabs>
    </div>
  );
}

/**
 * The modal's completion callback serves as the size button's action, so that button closes the
 * modal.
 */
const FullScreenDisplays = ({ onCompleted, ...props }: BehaviorEditorProps & DismissProps) => (
  <>
    <AppTextLabel component="h2" className="visually-hidden" i18n="livesessioneditors.fullscreen" />
    <Displays {...props} fullscreen onToggleSize={onCompleted} />
  </>
);

/** A tab for each display of a behaviour. Its full-screen copy edits the same documents. */
export function BehaviorDisplaysPanel(props: BehaviorEditorProps) {
  const className = 'behavioreditorcontentmodal livesessionboard';
  const openFullScreen = useFollowingModal(props.popovermgr, FullScreenDisplays, props, className);
  return <Displays {...props} fullscreen={false} onToggleSize={openFullScreen} />;
}
