/*
 * Edits the border shorthand and the corner radius of a style. The shorthand is taken apart into
 * width and colour on each render, and each control writes the whole string back through onChange,
 * so the style itself holds the values. The select decides between a border, an explicit "none"
 * and an unset property, and the options below it unfold only for a border. The one piece of local
 * state is whether the radius field has the focus.
 */
import { useState } from 'react';
import { OnOffToggle } from '#app/components/controls/OnOffToggle.tsx';
import { CollapsiblePanel } from '../controls/CollapsiblePanel.tsx';
import { ColorPicker } from '../controls/ColorPicker.tsx';
import { LengthInput } from './boxEditors.tsx';
import {
  type PropertyChoice,
  type PropertyEditorProps,
  PropertyRow,
  PropertySelect,
  propertyText,
} from './propertyEditor.tsx';

const choices: PropertyChoice[] = [
  { value: 'true', kind: 'yes' },
  { value: 'none', kind: 'no' },
  { value: '', kind: 'disabled' },
];

const defaultColor = '#000000';

/**
 * Builds the form that BorderEditor can take apart again: the width before "px" and the colour as
 * the third word. solid('3', '#ff0000') gives "3px solid #ff0000".
 */
const solid = (width: string, color: string) => ({ border: `${width}px solid ${color}` });

export function BorderEditor(editor: PropertyEditorProps) {
  const { style, palette, readOnly, onChange } = editor;
  const border = propertyText(style, 'border');
  // The literal text "undefined" counts as no border, just like an empty one.
  const hasBorder = !['', 'none', 'undefined'].includes(border);
  // "1px solid #ff0000" gives the width "1" here and the colour "#ff0000" below. Without a border
  // the two fall back to "1" and black, which is what choosing "true" then writes.
  const width = hasBorder ? (border.split('px')[0] ?? '') : '1';
  const color = border.split(' ')[2] || defaultColor;

  // The choice "none" stores an explicit "none" and a radius of "0", while the empty choice
  // reports null for both and so unsets them.
  function choose(choice: string) {
    if (choice === 'true') onChange(solid(width, color));
    else onChange(choice ? { border: 'none', borderRadius: '0' } : { border: null, borderRadius: null });
  }

  return (
    <>
      <PropertySelect
        i18n="css.property.hasBorder"
        asYesNo
        choices={choices}
        value={border && (border === 'none' ? 'none' : 'true')}
        readOnly={readOnly}
        onChange={choose}
      />
      <CollapsiblePanel className="options" expanded={hasBorder}>
        <PropertyRow i18n="apparence.visualeditor.border.color">
          {(control) => (
            <ColorPicker
              {...control}
              color={color}
              palette={palette}
              readOnly={readOnly}
              onChange={(picked) => onChange(solid(width, picked))}
            />
          )}
        </PropertyRow>
        <PropertyRow i18n="apparence.visualeditor.borderWeight">
          {({ id }) => (
            <input
              id={id}
              type="number"
              min={0}
              readOnly={readOnly}
              value={width}
              onChange={(event) => onChange(solid(event.target.value, color))}
            />
          )}
        </PropertyRow>
        <RadiusEditor {...editor} />
      </CollapsiblePanel>
    </>
  );
}

function RadiusEditor(editor: PropertyEditorProps) {
  const { style, readOnly, onChange } = editor;
  // The field stays while it has the focus: on the way to "10px" or "0.5em" its text is empty, or "0".
  const [isTyping, setTyping] = useState(false);
  const isRounded = isTyping || !['', '0', 'undefined'].includes(propertyText(style, 'borderRadius'));

  function toggle(on: boolean) {
    // Without this, a field that still counts as focused would keep isRounded true after "0" is
    // stored, and would stay on screen.
    setTyping(false);
    onChange({ borderRadius: on ? '3px' : '0' });
  }

  return (
    <PropertyRow i18n="apparence.visualeditor.borderRadius" isGroup>
      {({ label }) => (
        <>
          <OnOffToggle ariaLabel={label} value={isRounded} readOnly={readOnly} onChange={toggle} />
          {isRounded && (
            <LengthInput
              className="borderradiusinput"
              aria-label={label}
              editor={editor}
              property="borderRadius"
              onFocus={() => setTyping(true)}
              onBlur={() => setTyping(false)}
            />
          )}
        </>
      )}
    </PropertyRow>
  );
}
