/*
 * Edits the one option of a picture or a QR code and reports each change through `updateConfig`. A
 * picture gets the asset picker if the host supplies a store, and a plain address field otherwise.
 */
import { AssetsPicker } from '../shared/AssetsPicker.tsx';
import { TextField } from '../shared/editorFields.tsx';
import type { ContentItemEditorProps } from '../shared/editorProps.ts';
import { updateConfig } from './configEdits.ts';

export function PictureEditor(props: ContentItemEditorProps) {
  const textKey = 'livesessionboard.behavioreditor.sectionitem.picturesrc';
  const field = { value: props.item.config?.src, onChange: (src: string) => updateConfig(props, { src }) };
  return props.assetsdatasource ? (
    <AssetsPicker {...field} title={textKey} datasource={props.assetsdatasource} />
  ) : (
    <TextField {...field} id="picturesrc" i18n={textKey} placeholder="https://" />
  );
}
PictureEditor.styles = { backgroundColor: true, border: true, padding: true, margin: true };

export function QRCodeEditor(props: ContentItemEditorProps) {
  // A `text` that is not a string shows as an empty field. Emptying the field drops the whole
  // config, not just the text.
  const text = props.item.config?.text;
  return (
    <TextField
      i18n="livesessionboard.behavioreditor.qrcode.text"
      value={typeof text === 'string' ? text : ''}
      onChange={(typed) => updateConfig(props, typed ? { text: typed } : null)}
    />
  );
}
