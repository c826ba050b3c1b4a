/** The style editors, for hosts other than the bloc and area editors. */
import '../texts/register.ts';

export { EditorWrapper } from '../styles/EditorWrapper.tsx';
export { StyleEditorPanel } from '../styles/StyleEditorPanel.tsx';
/** @public Other builds import it from here. */
export { editButtonStyle, editStyle, getEditor } from '../styles/stylePopovers.tsx';
