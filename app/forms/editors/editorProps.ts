/** What every editor derives from its props. */

import { textIn } from '#app/helpers/texts/textIn.ts';
import type { FieldEditorProps } from '../formTypes.ts';

type EditorProps = Omit<FieldEditorProps, 'onChange'>;

export const isLocked = ({ forceReadOnly, entityFieldFormTemplate }: EditorProps): boolean =>
  Boolean(forceReadOnly || entityFieldFormTemplate.isReadOnly);

/** The id of an editor's control, unique in the page. */
export const fieldElementId = (props: EditorProps): string =>
  `fld-${props.entityFormId ?? ''}-${shortElementId(props)}`;

/** Names the field, but not the form: several forms of a page may share it. */
export const shortElementId = ({ entityName = '', entityFieldFormTemplate }: EditorProps): string =>
  entityName + entityFieldFormTemplate.key;

/** The id of one of an editor's several controls, such as a radio button. */
export const optionElementId = ({ entityFormId = '' }: EditorProps, option: string): string =>
  `fld${entityFormId}-${option}`;

export const placeholderOf = ({ entityFieldFormTemplate, displayLanguage }: EditorProps): string =>
  textIn(entityFieldFormTemplate.placeholders, displayLanguage);
