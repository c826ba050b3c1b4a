/*
 * Turns the options of answer items into form fields and merges each change into the item's
 * config. Constant tables drive the tag cloud and answers editors, so a new option there is a new
 * table entry. Types without options get a component that renders nothing and only carries style
 * tables, which sit on the component functions as static properties.
 */
import { CheckField, SelectField, TextField } from '../shared/editorFields.tsx';
import type { ContentItemEditor, ContentItemEditorProps } from '../shared/editorProps.ts';
import { updateConfig } from './configEdits.ts';
import { colorlessStyles, textStyles, unalignedStyles } from './styleSets.ts';

/** The editors of the items that collect or show answers. */

const bubbleModes = [
  { value: '', i18n: 'livesessionboard.behavioreditor.bubbles.mode.default' },
  { value: 'falling', i18n: 'livesessionboard.behavioreditor.bubbles.mode.falling' },
] as const;

/**
 * The default mode has the empty value, which drops the config instead of storing `mode: ''`.
 * Choosing "falling" merges `{ mode: 'falling' }`.
 */
export function BubblesEditor(props: ContentItemEditorProps) {
  return (
    <SelectField<'' | 'falling'>
      i18n="livesessionboard.behavioreditor.bubbles.mode"
      choices={bubbleModes}
      value={props.item.config?.mode}
      onChange={(mode) => updateConfig(props, mode ? { mode } : null)}
    />
  );
}

/**
 * Spread into both size fields, so that they share the range 10 to 120.
 */
const fontSize = { type: 'number', min: 10, max: 120 };

/**
 * `as const` keeps each `option` a literal type, which lets the compiler check it when it is used
 * to index the config.
 */
const tagCloudFields = [
  { option: 'minFontSize', i18n: 'livesessionboard.behavioreditor.tagcloud.minfontsize', ...fontSize },
  { option: 'maxFontSize', i18n: 'livesessionboard.behavioreditor.tagcloud.maxfontsize', ...fontSize },
  { option: 'fontFamily', i18n: 'livesessionboard.behavioreditor.tagcloud.fontfamily' },
  { option: 'scale', i18n: 'livesessionboard.behavioreditor.tagcloud.scale' },
  {
    option: 'maxRotateBy',
    i18n: 'livesessionboard.behavioreditor.tagcloud.rotate',
    type: 'number',
    min: 0,
    max: 90,
  },
] as const;

/**
 * `option` is split off because it serves as key and config property; the rest of the row goes to
 * the field as props. An edit of "scale" merges `{ scale: text }` and leaves the other options
 * alone.
 */
export function TagCloudEditor(props: ContentItemEditorProps) {
  return (
    <div className="editor-fields">
      {tagCloudFields.map(({ option, ...field }) => (
        <TextField
          key={option}
          {...field}
          value={props.item.config?.[option]}
          onChange={(text) => updateConfig(props, { [option]: text })}
        />
      ))}
    </div>
  );
}

/**
 * The config uses these names as they are, while the element id and the text key use lower case:
 * `showColor` becomes "showcolor". Renaming one therefore changes all three.
 */
const answersOptions = ['showColor', 'showPercent', 'showCompact'] as const;

export function AnswersItemsEditor(props: ContentItemEditorProps) {
  return (
    <div className="editor-fields">
      {answersOptions.map((option) => (
        <CheckField
          key={option}
          id={option.toLowerCase()}
          i18n={`livesessionboard.behavioreditor.sectionitem.answersitems.${option.toLowerCase()}`}
          value={props.item.config?.[option]}
          onChange={(checked) => updateConfig(props, { [option]: checked })}
        />
      ))}
    </div>
  );
}
AnswersItemsEditor.styles = textStyles;
// Differs from `styles` only in lacking `textAlign`.
AnswersItemsEditor.itemStyles = unalignedStyles;

/** The editor of a type without options: only its style tables matter. */
const stylesOnly = (tables: Pick<ContentItemEditor, 'styles' | 'itemStyles'>): ContentItemEditor =>
  Object.assign(() => null, tables);

export const ChartEditor = stylesOnly({});
export const LiveMessageWallEditor = stylesOnly({ itemStyles: textStyles });
/**
 * The two sets differ in `color` and `backgroundColor`, which `itemStyles` leaves out.
 */
export const UserFillAnswerEditor = stylesOnly({ styles: unalignedStyles, itemStyles: colorlessStyles });
/** No kind of step attaches it to a type yet. */
export const UserAnswerEditor = stylesOnly({ styles: unalignedStyles, itemStyles: unalignedStyles });
