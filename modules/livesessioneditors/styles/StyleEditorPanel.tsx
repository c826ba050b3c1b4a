/*
 * Shows the property editors that `edited` switches on and holds the style they work on. Each
 * editor reads the working style and reports just the properties it changed; merge lays these over
 * the style, keeps the result and reports it whole. Some groups write the same property, such as
 * color and loader, or textSize and textSizePercent, so with both switched on the last edit wins.
 */
import './StyleEditorPanel.css';
import { type ComponentType, type CSSProperties, useState } from 'react';
import type { StyleEditFlags, StyleGroup } from '../shared/editorProps.ts';
import { BorderEditor } from './BorderEditor.tsx';
import { DimensionEditor, MarginEditor, PaddingEditor } from './boxEditors.tsx';
import { BgColorEditor, ColorEditor, LoaderEditor } from './colorEditors.tsx';
import type { PropertyEditorProps, StyleChange } from './propertyEditor.tsx';
import {
  FontFamilyEditor,
  FontSizeEditor,
  FontSizePercentEditor,
  FontStyleEditor,
  FontWeightEditor,
  TextAlignEditor,
  TextDecorationEditor,
  TextTransformEditor,
} from './textEditors.tsx';

/**
 * The type parameter lets the panel for a button's states share these props, with a style per
 * state in place of a single one.
 */
export interface StylePanelProps<Style = CSSProperties> {
  style?: Style | null;
  /**
   * A group without a true flag is not shown, so the panel is empty when this is missing.
   */
  edited?: StyleEditFlags | null;
  palette?: readonly string[] | null;
  readOnly?: boolean;
  onChange(style: Style): void;
}

/** In the order in which the panel shows them. */
const editors: Record<StyleGroup, ComponentType<PropertyEditorProps>> = {
  color: ColorEditor,
  fontFamily: FontFamilyEditor,
  fontWeight: FontWeightEditor,
  textTransform: TextTransformEditor,
  fontStyle: FontStyleEditor,
  textDecoration: TextDecorationEditor,
  textSize: FontSizeEditor,
  textSizePercent: FontSizePercentEditor,
  textAlign: TextAlignEditor,
  backgroundColor: BgColorEditor,
  border: BorderEditor,
  dimension: DimensionEditor,
  margin: MarginEditor,
  padding: PaddingEditor,
  loader: LoaderEditor,
};

/** Reads `style` once, on mount: give the panel another key to edit another style. */
export function StyleEditorPanel({ style, edited, palette, readOnly, onChange }: StylePanelProps) {
  // Spreading null or undefined gives an empty object, so the editors can count on having a style.
  const [working, setWorking] = useState<CSSProperties>({ ...style });

  // A null stays in the result as a key: { fontStyle: null } over { fontStyle: 'italic' } gives {
  // fontStyle: null }, which tells the host that the property was unset.
  function merge(change: StyleChange) {
    // React treats a null property as an absent one, although its types do not allow it.
    const merged = { ...working, ...change } as CSSProperties;
    setWorking(merged);
    onChange(merged);
  }

  return (
    <div className="styleeditorpanel">
      {Object.entries(editors).map(
        ([group, Editor]) =>
          edited?.[group as StyleGroup] && (
            <Editor key={group} style={working} palette={palette} readOnly={readOnly} onChange={merge} />
          ),
      )}
    </div>
  );
}
