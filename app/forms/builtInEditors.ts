/*
 * Maps each form type to the component that edits it. Several types share one component: text,
 * regex, mail and picture all use the plain text editor, and file and image use one file editor.
 * The date and file editors are wrapped in onDemandEditor around a dynamic import, while the other
 * components are imported together with this table. The index type promises an editor for any
 * string, so a lookup must still expect `undefined` for a type that is not listed.
 */
import { BoolFieldEditor } from './editors/BoolFieldEditor.tsx';
import { DrowdownMultipleEditor } from './editors/DrowdownMultipleEditor.tsx';
import { MultiSelectEditor } from './editors/MultiSelectEditor.tsx';
import { NumberFieldEditor } from './editors/NumberFieldEditor.tsx';
import { onDemandEditor } from './editors/onDemandEditor.tsx';
import { RadioButtonsEditor } from './editors/RadioButtonsEditor.tsx';
import { RatingFieldEditor } from './editors/RatingFieldEditor.tsx';
import { SelectFieldEditor } from './editors/SelectFieldEditor.tsx';
import {
  FacebookEditor,
  GithubEditor,
  InstagramEditor,
  LinkedInEditor,
  TwitterEditor,
  WebsiteEditor,
  YoutubeEditor,
} from './editors/socialEditors.tsx';
import { TagsEditor } from './editors/TagsEditor.tsx';
import { TextAreaFieldEditor, TextFieldEditor } from './editors/textEditors.tsx';
import { YesNoEditor } from './editors/YesNoEditor.tsx';
import type { FieldEditor } from './formTypes.ts';
import { RecaptchaEditor } from './recaptcha/RecaptchaEditor.tsx';

/**
 * The three date types import the same module, which is evaluated only once, however many of them
 * a form shows.
 */
const dateEditors = () => import('./dates/DateFieldEditors.tsx');
/**
 * Built once, so that `file` and `image` hold the very same component.
 */
const fileEditor = onDemandEditor(async () => (await import('./files/FileFieldEditor.tsx')).FileFieldEditor);

/** The editor of each form type. Types are case-sensitive. */
export const builtInEditors: Readonly<Record<string, FieldEditor>> = {
  text: TextFieldEditor,
  regex: TextFieldEditor,
  mail: TextFieldEditor,
  picture: TextFieldEditor,
  textArea: TextAreaFieldEditor,
  number: NumberFieldEditor,
  dropdown: SelectFieldEditor,
  radio: RadioButtonsEditor,
  checkbox: BoolFieldEditor,
  yesno: YesNoEditor,
  rating: RatingFieldEditor,
  multiselect: MultiSelectEditor,
  dropdownmultiple: DrowdownMultipleEditor,
  tags: TagsEditor,
  twitter: TwitterEditor,
  linkedin: LinkedInEditor,
  facebook: FacebookEditor,
  youtube: YoutubeEditor,
  instagram: InstagramEditor,
  github: GithubEditor,
  website: WebsiteEditor,
  date: onDemandEditor(async () => (await dateEditors()).DateFieldEditor),
  time: onDemandEditor(async () => (await dateEditors()).TimeFieldEditor),
  datetime: onDemandEditor(async () => (await dateEditors()).DateTimeFieldEditor),
  file: fileEditor,
  image: fileEditor,
  recaptcha: RecaptchaEditor,
};
