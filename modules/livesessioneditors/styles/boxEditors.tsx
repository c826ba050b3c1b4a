/*
 * Edits lengths as free text: one row for each dimension, and one group of four fields for a
 * margin or padding. All of them use LengthInput, which shows the property's text from the style
 * and reports every change under the property's name, so no text is held here.
 */
import type { ComponentProps } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import {
  type PropertyEditorProps,
  PropertyRow,
  propertyText,
  type StyleProperty,
} from './propertyEditor.tsx';

interface LengthInputProps extends ComponentProps<'input'> {
  editor: PropertyEditorProps;
  property: StyleProperty;
}

/** A CSS length, typed with its unit. */
export function LengthInput({ editor: { style, readOnly, onChange }, property, ...input }: LengthInputProps) {
  // The caller's attributes are spread first, so the type, the value and the change handler set
  // here win over them.
  return (
    <input
      {...input}
      type="text"
      autoComplete="off"
      autoCapitalize="none"
      spellCheck={false}
      readOnly={readOnly}
      value={propertyText(style, property)}
      onChange={(event) => onChange({ [property]: event.target.value })}
    />
  );
}

/**
 * Each name is both the property to write and, in lower case, the end of its text key: minWidth is
 * labelled by "minwidth".
 */
const dimensions = ['width', 'minWidth', 'maxWidth', 'height', 'minHeight', 'maxHeight'] as const;

export function DimensionEditor(editor: PropertyEditorProps) {
  return dimensions.map((property) => (
    <PropertyRow key={property} i18n={`appearance.visualeditor.dimension.${property.toLowerCase()}`}>
      {({ id }) => <LengthInput id={id} editor={editor} property={property} />}
    </PropertyRow>
  ));
}

/**
 * Capitalised because a side completes a property name: "margin" and "Left" give marginLeft. The
 * same word is the field's grid area.
 */
const sides = ['Top', 'Left', 'Right', 'Bottom'] as const;

/**
 * Writes one property per side, so sides that were not edited stay out of the style. The row is a
 * group, and each field therefore carries its own aria-label instead of the row's id.
 */
function SidesEditor({ box, editor }: { box: 'margin' | 'padding'; editor: PropertyEditorProps }) {
  const { translate } = useI18nResource();
  return (
    <PropertyRow i18n={`appearance.visualeditor.${box}`} isGroup>
      {() => (
        <div className="boxsides">
          {sides.map((side) => (
            <LengthInput
              key={side}
              editor={editor}
              property={`${box}${side}`}
              style={{ gridArea: side }}
              placeholder="0px"
              aria-label={translate(`appearance.visualeditor.side.${side.toLowerCase()}`)}
            />
          ))}
        </div>
      )}
    </PropertyRow>
  );
}

export const MarginEditor = (editor: PropertyEditorProps) => <SidesEditor box="margin" editor={editor} />;
export const PaddingEditor = (editor: PropertyEditorProps) => <SidesEditor box="padding" editor={editor} />;
