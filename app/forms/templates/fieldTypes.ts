/** The types of form entries: each selects an editor. */
export const FieldTypes = {
  label: 'label',
  text: 'text',
  multilinetext: 'multilinetext',
  date: 'date',
  time: 'time',
  datetime: 'datetime',
  number: 'number',
  regex: 'regex',
  mail: 'mail',
  dropdown: 'dropdown',
  multiselect: 'multiselect',
  dropdownmultiple: 'dropdownmultiple',
  checkbox: 'checkbox',
  textarea: 'textArea',
  file: 'file',
  image: 'image',
  yesno: 'yesno',
  tags: 'tags',
  rating: 'rating',
  radio: 'radio',
  twitter: 'twitter',
  linkedin: 'linkedin',
  facebook: 'facebook',
  youtube: 'youtube',
  instagram: 'instagram',
  github: 'github',
  picture: 'picture',
  website: 'website',
  recaptcha: 'recaptcha',
} as const;

/** The types of entity fields. Templates write them in any letter case. */
export const EntityFieldTypes = {
  text: 'text',
  picture: 'picture',
  multiLineText: 'multilinetext',
  selectList: 'selectlist',
  multiSelectList: 'multiselectlist',
  regex: 'regex',
  mail: 'mail',
  date: 'date',
  number: 'number',
  bool: 'bool',
  nullablebool: 'nullablebool',
  file: 'file',
  image: 'image',
  object: 'object',
  template: 'template',
  formTemplate: 'formtemplate',
  entity: 'entity',
  entities: 'entities',
  recaptcha: 'recaptcha',
} as const;

/** The form entries that need no entity field. */
export const shouldAlwaysBeDisplayed: readonly string[] = ['display', FieldTypes.recaptcha];

export const lowerCaseType = ({ type }: { type?: string | null }): string => type?.toLowerCase() ?? '';

/** The form type that a field's `defaultDisplay` names, in any letter case. */
export function preferredFormType({
  defaultDisplay,
}: {
  defaultDisplay?: string | null;
}): string | undefined {
  const type = defaultDisplay?.toLowerCase();
  return type === 'textarea' ? FieldTypes.textarea : type;
}

const sameName = (...types: string[]) => types.map((type) => [type, type] as const);

/** The form type of an entry of type "field", by entity field type. */
export const entryFormTypes: ReadonlyMap<string, string> = new Map([
  ...sameName('text', 'regex', 'mail', 'date', 'number', 'file', 'image', 'picture'),
  [EntityFieldTypes.multiLineText, FieldTypes.textarea],
  [EntityFieldTypes.selectList, FieldTypes.dropdown],
  [EntityFieldTypes.multiSelectList, FieldTypes.dropdownmultiple],
  [EntityFieldTypes.bool, FieldTypes.checkbox],
  [EntityFieldTypes.nullablebool, FieldTypes.checkbox],
]);

/** The form type of a field without a form template, by entity field type. */
export const standaloneFormTypes: ReadonlyMap<string, string> = new Map([
  ...entryFormTypes,
  ...sameName('entity', 'entities', 'object', 'template', 'formtemplate', 'recaptcha'),
]);
