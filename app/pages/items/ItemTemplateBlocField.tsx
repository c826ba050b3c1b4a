import type { MouseEvent, ReactNode } from 'react';
import { getMoment } from '#app/components/labels/dates.ts';
import { pasteAsText, withText } from '#app/components/labels/editableText.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { ellipsisizeString, getPropertyValue, sanitizeHtmlString } from '#app/helpers/utils.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { BlocFieldTemplate } from '#app/types/templates.ts';
import type { I18nResource, Label, LanguageBag } from '#app/types/texts.ts';
import { ActionAnchor } from '../links/ActionAnchor.tsx';
import { EditableComponent, TemplateLabel } from './editableTexts.tsx';
import { getEntityFieldValueFor, getFieldDefinition } from './fieldValues.ts';
import { withMember } from './itemMembers.ts';
import type { ItemTemplateProps } from './itemTypes.ts';
import { processConverters } from './valueConverters.ts';

interface FieldEdits {
  onFieldEdited?: ((field: BlocFieldTemplate) => void) | undefined;
  /** Makes the value editable. */
  onDataEdited?: ((item: OpenRecord) => void) | undefined;
}

export interface ItemTemplateBlocFieldProps extends Omit<ItemTemplateProps, 'template'>, FieldEdits {
  blocFieldTemplate: BlocFieldTemplate;
}

/** One value of an item, or a text between the values. */
export function ItemTemplateBlocField({ blocFieldTemplate, className, ...item }: ItemTemplateBlocFieldProps) {
  return drawField({ className, ...blocFieldTemplate }, item, useI18nResource(), item);
}

type Item = Omit<ItemTemplateProps, 'template'>;

const isBag = (value: unknown): value is LanguageBag => typeof value === 'object' && value !== null;

/** The value as text, and whether the current language's part of it is shown. */
function getText(
  value: unknown,
  { maxLength }: BlocFieldTemplate,
  { translate, translateBag }: I18nResource,
): { text: string; isTranslated: boolean } {
  const isTranslated = isBag(value);
  if (maxLength && value) {
    const whole =
      typeof value === 'string' ? translate(value) || value : isTranslated ? translateBag(value) : '';
    return { text: ellipsisizeString(whole, maxLength, true), isTranslated };
  }
  if (isTranslated) {
    // A record that is no text at all, such as a picture's, shows nothing.
    const text: unknown = translateBag(value);
    return { text: typeof text === 'string' ? text : '', isTranslated };
  }
  return {
    text: typeof value === 'string' || typeof value === 'number' ? String(value || '') : '',
    isTranslated,
  };
}

function getValue(
  field: BlocFieldTemplate,
  { data, datacontext }: Item,
  { i18n, translateBag }: I18nResource,
): unknown {
  let value = getPropertyValue(field.fromcontext ? datacontext : data, field.name);
  if (field.dateFormat && value) {
    value = getMoment(i18n, value as string).format(translateBag(field.dateFormat));
  }
  return field.converters?.length ? processConverters(value, field.converters) : value;
}

/** The value as links that filter a list by it. */
function drawLinks(
  value: unknown,
  { name = '' }: BlocFieldTemplate,
  { datacontext, onFieldNavigation }: Item,
  language: string | null,
): ReactNode {
  const definition = getFieldDefinition(datacontext?.fieldtemplate, name);
  const link = (key: unknown, label: ReactNode) => (
    <ActionAnchor
      className="fieldlink"
      onClick={(event: MouseEvent) => {
        // The item around it may be a link of its own.
        event.preventDefault();
        event.stopPropagation();
        onFieldNavigation?.(name, key, datacontext);
      }}
    >
      {label}
    </ActionAnchor>
  );
  const chosen = (key: unknown) =>
    link(key, <TemplateLabel text={getEntityFieldValueFor(definition, key)?.labels} language={language} />);
  switch (definition?.type?.toLowerCase()) {
    case 'multiselectlist':
      return [value].flat().map((key, index) => (
        <span key={String(key)} className="linkwrapper">
          {index > 0 && ', '}
          {chosen(key)}
        </span>
      ));
    case 'selectlist':
      return chosen(value);
  }
  if (typeof value === 'string') return link(value, value);
  const choice = value as { key?: unknown; value?: unknown };
  return choice.key && choice.value ? link(choice.key, String(choice.value)) : null;
}

/** A span with a text that may hold markup. Most texts are plain, and a plain one needs no parsing. */
function drawText(text: string): ReactNode {
  if (!/[<&]/.test(text)) return <span className="fieldtext">{text}</span>;
  return (
    <span
      className="fieldtext"
      // biome-ignore lint/security/noDangerouslySetInnerHtml: sanitised here
      dangerouslySetInnerHTML={{ __html: sanitizeHtmlString(text) }}
    />
  );
}

function drawContent(
  field: BlocFieldTemplate,
  item: Item,
  resource: I18nResource,
  { onFieldEdited, onDataEdited }: FieldEdits,
): ReactNode {
  const { name, text } = field;
  const language = resource.i18n.currentLanguageCode;
  if (text) {
    const edit = (changed: Label) => onFieldEdited?.({ ...field, text: changed });
    return (
      <span className="fieldtext">
        <TemplateLabel text={text} language={language} editable={item.contentEditable} onEdit={edit} />
      </span>
    );
  }
  if (!name) return <span className="fieldtext" />;
  const value = getValue(field, item, resource);
  if (field.useLink) {
    return <span className="fieldtext">{Boolean(value) && drawLinks(value, field, item, language)}</span>;
  }
  const shown = getText(value, field, resource);
  if (!item.contentEditable || !onDataEdited || !EditableComponent || field.fromcontext) {
    return drawText(shown.text);
  }
  const change = (changed: string) => {
    const edited = shown.isTranslated ? withText(value as LanguageBag, language, changed) : changed;
    onDataEdited(withMember(item.data, name, edited));
  };
  return (
    <EditableComponent
      className="fieldtext"
      allowRichText
      text={sanitizeHtmlString(shown.text)}
      onChange={change}
    />
  );
}

/** The same without a component and props of its own: a long list has thousands of fields. */
export function drawField(
  field: BlocFieldTemplate,
  item: Item,
  resource: I18nResource,
  edits: FieldEdits = {},
): ReactNode {
  const labels = field.showLabel ? getFieldDefinition(item.fieldtemplate, field.name)?.labels : undefined;
  return (
    <span
      className={classNames('fieldval', labels && 'withlabel', field.className)}
      onPaste={item.contentEditable ? pasteAsText : undefined}
    >
      {labels && (
        <h4 className="fieldlabel bloc-accent">
          <TemplateLabel text={labels} language={resource.i18n.currentLanguageCode} />
        </h4>
      )}
      {drawContent(field, item, resource, edits)}
    </span>
  );
}
