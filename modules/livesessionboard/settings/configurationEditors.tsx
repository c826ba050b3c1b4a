/*
 * Two groups of fields for a display configuration: the theme and background image, and the custom
 * class, CSS and raw JSON. They keep no state of their own. A field's change spreads the current
 * configuration, replaces one property and sends the whole object to `onChange`, so the caller can
 * store it as it comes.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { LiveDisplayConfiguration } from '#modules/livesession/shared/stepDocuments.ts';
import { AssetsPicker } from '#modules/livesessioneditors/shared/AssetsPicker.tsx';
import { CodeField, TextField } from '#modules/livesessioneditors/shared/editorFields.tsx';
import { EditJsonButton } from '#modules/livesessioneditors/shared/panel/EditJsonButton.tsx';
import { ThemePicker } from '#modules/livesessioneditors/shared/ThemePicker.tsx';
import type { LiveSectionProps } from './settingsTypes.ts';

interface ConfigurationEditorProps extends LiveSectionProps {
  /**
   * May be missing: spreading null or undefined adds nothing, so a theme chosen on an empty
   * configuration gives an object with `defaultThemeId` alone.
   */
  config: LiveDisplayConfiguration | null | undefined;
  onChange(config: LiveDisplayConfiguration): void;
}

export function LiveConfigurationEditor({
  config,
  onChange,
  popovermgr,
  visualconfig,
  assetsdatasource,
}: ConfigurationEditorProps) {
  const textKey = 'livesessionboard.liveeditor.backgroundimage';
  // Shared by the assets picker and the plain text field, so whichever is rendered writes the same
  // property. The text field is used when there is no datasource for assets.
  const background = {
    value: config?.backgroundImage,
    onChange: (backgroundImage: string) => onChange({ ...config, backgroundImage }),
  };
  return (
    <div className="editorsection narrow">
      <ThemePicker
        popovermgr={popovermgr}
        visualconfig={visualconfig}
        themeid={config?.defaultThemeId}
        onChange={(defaultThemeId) => onChange({ ...config, defaultThemeId })}
      />
      {assetsdatasource ? (
        <AssetsPicker title={textKey} datasource={assetsdatasource} {...background} />
      ) : (
        <TextField i18n={textKey} placeholder="https://" {...background} />
      )}
    </div>
  );
}

/**
 * The two fields merge their value into the configuration, but the JSON button hands its value
 * straight to `onChange`. A property that is missing from that value is therefore gone from the
 * configuration too.
 */
export function LiveAdvancedConfigurationEditor({ config, onChange, datasource }: ConfigurationEditorProps) {
  return (
    <section className="editorsection narrow">
      <AppTextLabel component="h3" i18n="livesessionboard.liveeditor.advancedoptions" />
      <TextField
        i18n="livesessionboard.liveeditor.customcssclass"
        value={config?.customCSSClass}
        onChange={(customCSSClass) => onChange({ ...config, customCSSClass })}
      />
      <CodeField
        i18n="livesessionboard.liveeditor.customcss"
        value={config?.customCSS}
        onChange={(customCSS) => onChange({ ...config, customCSS })}
      />
      <EditJsonButton datasource={datasource} value={config ?? {}} onChange={onChange} />
    </section>
  );
}
