/*
 * Edits the text properties of a style. choiceEditor makes the selects for weight, case,
 * decoration and slant, two editors write fontSize in different units, and alignment is a row of
 * buttons. They read their value from the style they are given and report a single property per
 * change. Only the percentage editor keeps state, for the text being typed.
 */
import { useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { IconButton } from '../controls/IconButton.tsx';
import {
  type PropertyChoice,
  type PropertyEditorProps,
  PropertyRow,
  PropertySelect,
  propertyText,
  type StyleProperty,
} from './propertyEditor.tsx';

/**
 * Returns a component, so it is called at module level: a new one per render would be remounted
 * each time. An empty choice is reported as null and unsets the property, while any other value is
 * stored as its text.
 */
function choiceEditor(property: StyleProperty, choices: readonly PropertyChoice[]) {
  // Selected when the style has no text for the property: "undefined" for the weight, an empty
  // text for fontStyle.
  const blank = choices.find(({ kind }) => kind === 'disabled')?.value ?? '';
  return ({ style, readOnly, onChange }: PropertyEditorProps) => (
    <PropertySelect
      i18n={`appearance.visualeditor.${property}`}
      choices={choices}
      value={propertyText(style, property) || blank}
      readOnly={readOnly}
      onChange={(value) => onChange({ [property]: value || null })}
    />
  );
}

const yesOrNo = (yes: string, no: string): PropertyChoice[] => [
  { value: yes, kind: 'yes' },
  { value: no, kind: 'no' },
];

/** Stored as it is: browsers ignore the invalid value. */
const unset: PropertyChoice = { value: 'undefined', kind: 'disabled' };

export const FontWeightEditor = choiceEditor('fontWeight', [...yesOrNo('bold', 'normal'), unset]);
export const TextTransformEditor = choiceEditor('textTransform', [...yesOrNo('uppercase', 'none'), unset]);
export const TextDecorationEditor = choiceEditor('textDecoration', [...yesOrNo('underline', 'none'), unset]);
/**
 * Its disabled choice is empty, unlike `unset`, so choosing it reports null instead of storing
 * "undefined".
 */
export const FontStyleEditor = choiceEditor('fontStyle', [
  { value: '', kind: 'disabled' },
  ...yesOrNo('italic', 'normal'),
]);

/** A live has no list of fonts to choose from. */
export const FontFamilyEditor = () => null;

export function FontSizeEditor({ style, readOnly, onChange }: PropertyEditorProps) {
  // "12pt" shows as 12, and a missing size as 0. An emptied field reports "pt", which splits back
  // into an empty text, so the field stays empty while a new number is typed.
  const size = propertyText(style, 'fontSize');
  return (
    <PropertyRow i18n="appearance.visualeditor.text.size">
      {({ id }) => (
        <input
          id={id}
          type="number"
          min={0}
          readOnly={readOnly}
          value={size ? size.split('pt')[0] : 0}
          onChange={(event) => onChange({ fontSize: `${event.target.value}pt` })}
        />
      )}
    </PropertyRow>
  );
}

/**
 * Spread as attributes onto both inputs and used again in withinLimits, because a typed number can
 * lie outside an input's min and max.
 */
const percentLimits = { min: 10, max: 400 };

/**
 * "0" gives 10, "150" stays 150 and "500" gives 400.
 */
const withinLimits = (percent: string) =>
  Math.min(Math.max(Number(percent), percentLimits.min), percentLimits.max);

export function FontSizePercentEditor({ style, readOnly, onChange }: PropertyEditorProps) {
  // The text is kept apart from the style because limiting loses what was typed: "1" on the way to
  // "150" is stored as "0.1em", which would read back as 10. At the start "1.1em" gives "110", and
  // a size that does not end in "em" gives "100".
  const [percent, setPercent] = useState(() => {
    const size = propertyText(style, 'fontSize');
    return size.endsWith('em') ? String(Math.round(Number.parseFloat(size) * 100)) : '100';
  });

  // Shows the text as typed but reports the limited size, so the two can differ until the number
  // field loses the focus and takes over the limited number.
  function change(text: string) {
    setPercent(text);
    // An emptied field unsets the size: "0em" would hide the text.
    onChange({ fontSize: text ? `${withinLimits(text) / 100}em` : null });
  }

  return (
    <PropertyRow i18n="appearance.visualeditor.text.size">
      {({ id, label }) => (
        <>
          <input
            {...percentLimits}
            type="range"
            step={10}
            aria-label={label}
            disabled={readOnly}
            value={percent || 100}
            onChange={(event) => change(event.target.value)}
          />
          <input
            {...percentLimits}
            id={id}
            type="number"
            readOnly={readOnly}
            value={percent}
            onChange={(event) => change(event.target.value)}
            onBlur={() => percent && setPercent(String(withinLimits(percent)))}
          />
          <span>%</span>
        </>
      )}
    </PropertyRow>
  );
}

/**
 * The keys are the values stored in textAlign, and their order is that of the buttons.
 */
const alignmentIcons = {
  left: 'velmar-text-align-start',
  center: 'velmar-text-align-center',
  right: 'velmar-text-align-end',
  justify: 'velmar-text-align-justify',
};

/**
 * Clicking the selected alignment reports the same value again; it does not unset it.
 */
export function TextAlignEditor({ style, readOnly, onChange }: PropertyEditorProps) {
  return (
    <PropertyRow i18n="appearance.visualeditor.textAlign" isGroup>
      {() =>
        Object.entries(alignmentIcons).map(([textAlign, icon]) => (
          <IconButton
            key={textAlign}
            className={classNames('textalignchoice', style.textAlign === textAlign && 'selected')}
            icon={`${icon} velmarbo-text-align-${textAlign}`}
            i18n={`appearance.visualeditor.textAlign.${textAlign}`}
            aria-pressed={style.textAlign === textAlign}
            disabled={readOnly}
            onClick={() => onChange({ textAlign })}
          />
        ))
      }
    </PropertyRow>
  );
}
