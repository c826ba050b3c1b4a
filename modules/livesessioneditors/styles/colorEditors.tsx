/*
 * Makes the editors for the text, loader and background colours from one factory. Each shows the
 * property's text in a ColorPicker and reports the picked colour under the same property.
 */
import { ColorPicker } from '../controls/ColorPicker.tsx';
import { type PropertyEditorProps, PropertyRow, propertyText } from './propertyEditor.tsx';

interface ColorProperty {
  i18n: string;
  property: 'color' | 'backgroundColor';
  useAlpha?: boolean;
}

/**
 * Called once per editor as the module loads: a call during rendering would give React a new
 * component type and remount the picker.
 */
const colorEditor =
  ({ i18n, property, useAlpha }: ColorProperty) =>
  ({ style, palette, readOnly, onChange }: PropertyEditorProps) => (
    <PropertyRow i18n={i18n}>
      {(control) => (
        <ColorPicker
          {...control}
          color={propertyText(style, property)}
          palette={palette}
          useAlpha={useAlpha}
          readOnly={readOnly}
          onChange={(color) => onChange({ [property]: color })}
        />
      )}
    </PropertyRow>
  );

export const ColorEditor = colorEditor({ i18n: 'appearance.visualeditor.color', property: 'color' });

/**
 * Differs from ColorEditor in its label only, and writes the same property.
 */
export const LoaderEditor = colorEditor({ i18n: 'appearance.visualeditor.loaderColor', property: 'color' });

export const BgColorEditor = colorEditor({
  i18n: 'appearance.visualeditor.background',
  property: 'backgroundColor',
  useAlpha: true,
});
