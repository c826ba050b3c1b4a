/*
 * Holds the sections of the live's settings and the table from which the editor picks one. A
 * section reads the working copy and reports a partial change through `onUpdateLive`, which the
 * editor merges at the top level only. A nested document such as `configuration` must therefore be
 * passed whole, so the handlers rebuild it by spreading. Saving is left to the editor.
 */
import { useMemo } from 'react';
import { OnOffToggle } from '#app/components/controls/OnOffToggle.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { LiveDisplayConfiguration, WaitStep } from '#modules/livesession/shared/stepDocuments.ts';
import { SelectField, TextField } from '#modules/livesessioneditors/shared/editorFields.tsx';
import { BehaviorStepDisplayPreview } from '#modules/livesessioneditors/shared/preview/BehaviorStepDisplayPreview.tsx';
import { liveWaitingStep } from '#modules/livesessioneditors/shared/stepKindCatalog.ts';
import { LiveAdvancedConfigurationEditor, LiveConfigurationEditor } from './configurationEditors.tsx';
import type { LiveSectionProps } from './settingsTypes.ts';

const statuses = [
  { value: 'Draft', i18n: 'livesessionboard.liveeditor.livestatus.draft' },
  { value: 'Published', i18n: 'livesessionboard.liveeditor.livestatus.published' },
] as const;

/**
 * Used while the live has no wait step, and written to the configuration only with the first edit
 * of its display. As a module constant it stays the same object between renders, which the memo in
 * the attendee section relies on.
 */
const defaultWaitStep: WaitStep = {
  stepKind: 'Display',
  attendeeBehavior: { display: { header: {}, section: {} } },
};

/**
 * The fields write straight to the live's own properties. A flag that is missing shows as off, and
 * gets a value only when it is toggled.
 */
function LiveSettingsSection({ livesession, onUpdateLive }: LiveSectionProps) {
  const { translate } = useI18nResource();
  return (
    <div className="editorsection narrow">
      <TextField
        i18n="livesessionboard.liveeditor.livetitle"
        value={livesession.title}
        onChange={(title) => onUpdateLive({ title })}
      />
      <SelectField
        i18n="livesessionboard.liveeditor.livestatus"
        choices={statuses}
        value={livesession.status}
        onChange={(status) => onUpdateLive({ status })}
      />
      {(['allowAnonymous', 'onlyForRegistered'] as const).map((name) => {
        // The text keys are in lower case, so `allowAnonymous` reads
        // `livesessionboard.liveeditor.allowanonymous`.
        const label = translate(`livesessionboard.liveeditor.${name.toLowerCase()}`);
        return (
          // biome-ignore lint/a11y/noLabelWithoutControl: the toggle is a button
          <label key={name} className="liveeditor-toggle">
            <OnOffToggle
              ariaLabel={label}
              value={Boolean(livesession[name])}
              onChange={(value) => onUpdateLive({ [name]: value })}
            />
            {label}
          </label>
        );
      })}
    </div>
  );
}

/**
 * The theme, the wait step and the advanced options all write to the same `configuration`, each
 * starting from the one in the current render.
 */
function LiveAttendeeSection(props: LiveSectionProps) {
  const config = props.livesession.configuration;
  const onChange = (configuration: LiveDisplayConfiguration) => props.onUpdateLive({ configuration });
  const waitStep = config?.waitStep ?? defaultWaitStep;
  // The id is for the preview alone: the update handler spreads `waitStep` and not this copy, so
  // the id isn't stored with it. Edits to other options keep the same `waitStep` object, and the
  // memo then returns the same step.
  const previewedStep = useMemo(() => ({ ...waitStep, id: 'waitstep' }), [waitStep]);
  const behavior = waitStep.attendeeBehavior;
  // A display edit is wrapped from the inside out: into the behavior, the wait step, then the
  // configuration. Without the spread at one of these levels, its other properties, such as
  // `customCSS` in the configuration, would be lost.
  return (
    <div className="editorsection">
      <LiveConfigurationEditor {...props} config={config} onChange={onChange} />
      <section>
        <AppTextLabel component="h3" i18n="livesessionboard.liveeditor.waitstep" />
        <BehaviorStepDisplayPreview
          {...props}
          kind="display"
          isSecondScreen={false}
          livesessionstep={previewedStep}
          stepdisplay={behavior?.display}
          stepdisplaydef={liveWaitingStep.attendeeBehavior.display}
          onDisplayUpdate={(display) =>
            onChange({ ...config, waitStep: { ...waitStep, attendeeBehavior: { ...behavior, display } } })
          }
        />
      </section>
      <LiveAdvancedConfigurationEditor {...props} config={config} onChange={onChange} />
    </div>
  );
}

/**
 * The access code is not a property of the live, so it has its own value and callback, while the
 * other fields go into `secondScreen`.
 */
function LiveSecondScreenSection(props: LiveSectionProps) {
  const config = props.livesession.secondScreen;
  const onChange = (secondScreen: LiveDisplayConfiguration) => props.onUpdateLive({ secondScreen });
  return (
    <div className="editorsection narrow">
      <TextField
        i18n="livesessionboard.liveeditor.secondscreenpassword"
        value={props.password}
        onChange={props.onPasswordChange}
      />
      <LiveConfigurationEditor {...props} config={config} onChange={onChange} />
      <LiveAdvancedConfigurationEditor {...props} config={config} onChange={onChange} />
    </div>
  );
}

/** In the order of the menu. */
export const liveSections = {
  livesessionsettings: LiveSettingsSection,
  attendeeBehavior: LiveAttendeeSection,
  secondScreenBehavior: LiveSecondScreenSection,
};
