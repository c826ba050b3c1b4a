/*
 * Renders one display of a live session step with sample answers and results, so that it can be
 * judged and edited without a running session. The remembered device preset and the measured stage
 * size go through `fitFrame`, which gives the frame its size, while the sample state puts the
 * player in the phase that `kind` names. Edit clicks inside the frame reach `useContentEditing`,
 * which opens editors and reports the new display through `onDisplayUpdate`; the changed step then
 * comes back as props and is drawn again.
 */
import './BehaviorStepDisplayPreview.css';
import { useMemo, useState } from 'react';
import { AutoSize } from '#app/components/layout/AutoSize.tsx';
import { VisualConfiguration } from '#app/components/theme/VisualConfiguration.tsx';
import type { VisualConfiguration as VisualConfig } from '#app/types/config.ts';
import type { LiveSession, LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import type { DisplayName } from '#modules/livesession/shared/stepDocuments.ts';
import { BehaviorStepDisplayPreviewToolbar } from '../../display/BehaviorStepDisplayPreviewToolbar.tsx';
import { fitFrame } from './fitFrame.ts';
import { StepDisplayFrame } from './StepDisplayFrame.tsx';
import { getSecondScreenFakeData, getSecondScreenFakePublished, getUserFakeData } from './stepFakeData.ts';
import { type ContentEditingProps, useContentEditing } from './useContentEditing.ts';
import { useDisplayPreset } from './useDisplayPreset.ts';

/** What the board hands down to every preview. */
export interface PreviewContext
  extends Pick<
    ContentEditingProps,
    'popovermgr' | 'languages' | 'colorpalette' | 'assetsdatasource' | 'checkpoint'
  > {
  eventid: string;
  livesession: LiveSession;
  visualconfig?: VisualConfig | null;
}

export interface PreviewProps extends PreviewContext, ContentEditingProps {
  livesessionstep: LiveSessionStep;
  kind: DisplayName;
  isSecondScreen: boolean;
  /** The frame must fit the height too. */
  fullscreen?: boolean;
}

/**
 * Ends in a space, so a selector appended to it matches only what lies inside the preview's root
 * element.
 */
const prefix = '.behavior-stepdisplaypreview ';

/** The answers and results that make the step show its display of this kind. */
function sampleState(step: LiveSessionStep, kind: DisplayName, eventid: string, livesessionid: string) {
  // The three kinds differ in two values: 'display' has null answers and is not ended,
  // 'afterAnswer' has answers and is not ended, 'afterEnd' has answers and is ended.
  const isEnded = kind === 'afterEnd';
  const detail = { liveSessionStepId: step.id, isEnded, isLiveActive: true, isLiveEnded: false };
  return {
    eventid,
    livesessionid,
    currentStep: step,
    currentStepEnded: isEnded,
    currentStepAnswers: kind === 'display' ? null : getUserFakeData(step),
    livesessionstate: { eventid, livesessionid, detail: { ...detail, data: getSecondScreenFakeData(step) } },
  };
}

/** One display of a step as a chosen device shows it, editable in place. */
export function BehaviorStepDisplayPreview(props: PreviewProps) {
  const { livesessionstep: step, kind, eventid, livesession, isSecondScreen, fullscreen } = props;
  const [editMode, setEditMode] = useState(false);
  const [preset, choosePreset] = useDisplayPreset(isSecondScreen);
  // Built once and kept for the life of the component, so the frame gets the same `datasource`
  // object on each render. Later edits of the step don't rebuild it; the samples use only the
  // step's kind and id.
  const [datasource] = useState(() => ({ getPublishedAnswers: getSecondScreenFakePublished(step) }));
  // Some sample totals are random. Without the memo, a mere toggle of the edit mode would draw new
  // ones and make the display jump.
  const sample = useMemo(
    () => sampleState(step, kind, eventid, livesession.id),
    [step, kind, eventid, livesession.id],
  );
  const onEditContent = useContentEditing(props);
  return (
    <div className="behavior-stepdisplaypreview">
      <VisualConfiguration
        visualConfiguration={props.visualconfig}
        prefix={prefix}
        appPrefix={prefix}
        fontPrefix={prefix}
      />
      <BehaviorStepDisplayPreviewToolbar
        {...props}
        editMode={editMode}
        onToggleEdit={() => setEditMode(!editMode)}
        currentDisplay={preset}
        onUpdateDisplay={choosePreset}
      />
      <AutoSize className="stepdisplaystage">
        {(width, height) => (
          <StepDisplayFrame
            {...sample}
            {...fitFrame(preset, { width, height }, fullscreen)}
            realwidth={preset.width}
            realheight={preset.height}
            isSecondScreen={isSecondScreen}
            livesession={livesession}
            datasource={datasource}
            editMode={editMode}
            onEditContent={onEditContent}
          />
        )}
      </AutoSize>
    </div>
  );
}
