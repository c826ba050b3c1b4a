/** The style editors, for hosts other than the bloc and area editors. */
import '../texts/register.ts';

export { EditorWrapper } from '../styles/EditorWrapper.tsx';
export { StyleEditorPanel } from '../styles/StyleEditorPanel.tsx';
export { editButtonStyle, editStyle, getEditor } from '../styles/stylePopovers.tsx';
