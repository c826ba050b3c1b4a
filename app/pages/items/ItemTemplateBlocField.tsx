import type { MouseEvent, ReactNode } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { getDisplayDateText } from '#app/components/labels/dates.ts';
import { pasteAsText, withText } from '#app/components/labels/editableText.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { MarkupText } from '#app/components/labels/MarkupText.tsx';
import { RecordText } from '#app/components/labels/RecordText.tsx';
import { withSoftHyphens } from '#app/components/labels/softHyphens.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { sanitizeRecordHtml } from '#app/helpers/records/recordHtml.ts';
import { getPropertyValue, sanitizeHtmlString } from '#app/helpers/utils.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { BlocFieldTemplate } from '#app/types/templates.ts';
import type { I18nResource, Label, LanguageBag } from '#app/types/texts.ts';
import { ActionAnchor } from '../links/ActionAnchor.tsx';
import { EditableComponent, TemplateLabel } from './editableTexts.tsx';
import { getEntityFieldValueFor, getFieldDefinition } from './fieldValues.ts';
import { withValueAt } from './itemScope.ts';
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

/** Renders one field of an item template: a value of the item or a static text. */
export function ItemTemplateBlocField({ blocFieldTemplate, className, ...item }: ItemTemplateBlocFieldProps) {
  return renderField({ className, ...blocFieldTemplate }, item, useI18nResource(), item);
}

type Item = Omit<ItemTemplateProps, 'template'>;

const isBag = (value: unknown): value is LanguageBag => typeof value === 'object' && value !== null;

/** A tag or a run of blanks, which HTML shows as one, or else a character. */
const pieces = /(<[a-z/][^>]*>)|([ \t\r\n]+)|&#?\w+;|./giu;

/** The comments that word processors leave in a pasted text, and pictures, which would fill a card. */
const leftOut = /<!--.*?-->|<(img|video)\b[^>]*>/gis;

/**
 * Cuts a text at the last blank before its `maxLength`th visible character. The sanitiser closes the tags that are left
 * open.
 */
function excerpt(text: string, maxLength: number): string {
  const html = text.replace(leftOut, '');
  let length = 0;
  let end = 0;
  let lastBlank = 0;
  for (const { 0: piece, 1: tag, 2: blank, index } of html.matchAll(pieces)) {
    if (tag || (blank && !length)) continue;
    length++;
    if (length > maxLength && !blank) return `${html.slice(0, lastBlank || end)}...`;
    if (length >= maxLength) continue;
    end = index + piece.length;
    if (blank) lastBlank = index;
  }
  return html;
}

/** Returns the value as text, and whether it came from a language bag. */
function getText(
  value: unknown,
  { maxLength }: BlocFieldTemplate,
  { translate, translateBag }: I18nResource,
): { text: string; isTranslated: boolean } {
  const isTranslated = isBag(value);
  if (maxLength && value) {
    const whole =
      typeof value === 'string' ? translate(value) || value : isTranslated ? translateBag(value) : '';
    return { text: excerpt(whole, maxLength), isTranslated };
  }
  if (isTranslated) {
    // An object that is not a language bag, such as a picture, renders nothing.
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
    value = getDisplayDateText(value as string, translateBag(field.dateFormat), i18n);
  }
  return field.converters?.length ? processConverters(value, field.converters) : value;
}

/** Renders the value as links to a list filtered by it. */
function renderFilterLinks(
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
        // Outside a list, the click is for the link around the item.
        if (!onFieldNavigation) return;
        claimClick(event);
        onFieldNavigation(name, key, datacontext);
      }}
    >
      {label}
    </ActionAnchor>
  );
  const optionLink = (key: unknown) =>
    link(key, <TemplateLabel text={getEntityFieldValueFor(definition, key)?.labels} language={language} />);
  switch (definition?.type?.toLowerCase()) {
    case 'multiselectlist':
      return [value].flat().map((key, index) => (
        <span key={String(key)} className="linkwrapper">
          {index > 0 && ', '}
          {optionLink(key)}
        </span>
      ));
    case 'selectlist':
      return optionLink(value);
  }
  if (typeof value === 'string') return link(value, value);
  const choice = value as { key?: unknown; value?: unknown };
  return choice.key && choice.value ? link(choice.key, String(choice.value)) : null;
}

/** Whether the organiser wrote the value into a template. Any other value may come from an attendee. */
const isTemplateValue = ({ fromcontext, name = '' }: BlocFieldTemplate, { data, templateData }: Item) =>
  fromcontext ? /^template(Properties|Options)\./.test(name) : data === templateData;

/** What attendees type about themselves in single-line inputs is never markup. */
const identityField = /(^|\.)(firstname|lastname|company|jobTitle|mail)$/;

/**
 * A URL or a name without a blank would widen the flex and grid items of organisers' layouts beyond the screen. Ordinary
 * words don't get this style, because narrow columns would break them too.
 */
const longWord = /\S{30}/;
const breakAnywhere = { overflowWrap: 'anywhere' } as const;

/** Renders a text that may contain markup. Plain text, the common case, skips the sanitiser. */
function renderText(text: string, field: BlocFieldTemplate, item: Item): ReactNode {
  const isPlain = !/[<&]/.test(text) || identityField.test(field.name ?? '');
  const words = isPlain ? text : text.replace(/<[^>]*>/g, ' ');
  const props = { className: 'fieldtext', style: longWord.test(words) ? breakAnywhere : undefined };
  if (isPlain) return <span {...props}>{withSoftHyphens(text)}</span>;
  const Text = isTemplateValue(field, item) ? MarkupText : RecordText;
  return <Text {...props} text={text} />;
}

function renderContent(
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
    return (
      <span className="fieldtext">{Boolean(value) && renderFilterLinks(value, field, item, language)}</span>
    );
  }
  const shown = getText(value, field, resource);
  if (!item.contentEditable || !onDataEdited || !EditableComponent || field.fromcontext) {
    return renderText(shown.text, field, item);
  }
  const change = (changed: string) => {
    const edited = shown.isTranslated ? withText(value as LanguageBag, language, changed) : changed;
    onDataEdited(withValueAt(item.data, name, edited));
  };
  return (
    <EditableComponent
      className="fieldtext"
      allowRichText
      text={isTemplateValue(field, item) ? sanitizeHtmlString(shown.text) : sanitizeRecordHtml(shown.text)}
      onChange={change}
    />
  );
}

/**
 * `ItemTemplateBlocField` as a plain function: a long list has thousands of fields, and components cost more.
 */
export function renderField(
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
      {renderContent(field, item, resource, edits)}
    </span>
  );
}
