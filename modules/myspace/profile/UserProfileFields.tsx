/*
 * Renders a person's fields in the order of the configuration. Each entry is matched by key to a
 * field of the event's "Person" template, then getProfileValue turns the person's value into one
 * of a few display shapes, and the shape decides the markup. An entry with no matching field or no
 * displayable value is left out together with its label.
 */
import './UserProfileFields.css';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { EntityFieldTemplate, UserDetail } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';
import type { Label } from '#app/types/texts.ts';
import { getProfileValue, type ProfileValue } from './profileValue.ts';

export interface ProfileFieldConfig {
  /** A field of the "Person" template. */
  key: string;
  /**
   * Hides the heading only. The label is still worked out, because a picture uses it as its alt
   * text.
   */
  nolabel?: boolean;
  labels?: Label;
}

function FieldValue({ value, label }: { value: ProfileValue; label: string }) {
  // Each shape of ProfileValue has a property of its own, so testing for that property is enough
  // to tell them apart. A new shape needs its own test above the last return, which expects
  // bubbles.
  if ('text' in value) return value.text;
  if ('date' in value) return <DisplayDate date={value.date} format={value.format} />;
  if ('picture' in value) return <img src={value.picture} alt={label} />;
  // The text can be the React key because getProfileValue has already removed duplicates.
  return value.bubbles.map((text) => (
    <span key={text} className="keywordbubble bloc-lightbg">
      {text}
    </span>
  ));
}

interface UserProfileFieldProps {
  config: ProfileFieldConfig;
  field: EntityFieldTemplate;
  person: UserDetail | undefined;
}

function UserProfileField({ config, field, person }: UserProfileFieldProps) {
  const resource = useI18nResource();
  const value = getProfileValue(field, person, resource);
  if (!value) return null;
  const language = resource.i18n.currentLanguageCode;
  // Texts in the current language win, the configuration's before the template's. Next come the
  // app's own translations, then a label from either bag, and at last the bare key. A field
  // "jobTitle" without labels in the current language tries "person.jobTitle", then
  // "person.jobtitle".
  const label =
    textIn(config.labels, language) ||
    textIn(field.labels, language) ||
    resource.translate(
      `person.${field.key}`,
      undefined,
      resource.translate(
        `person.${field.key.toLowerCase()}`,
        undefined,
        resource.translateBag(config.labels) || resource.translateBag(field.labels) || field.key,
      ),
    );
  return (
    <div className={`user-field field-${field.key}`}>
      {!config.nolabel && (
        <h5 className="bloc-lighttext" aria-level={3}>
          {label}
        </h5>
      )}
      <div className="fieldval">
        <FieldValue value={value} label={label} />
      </div>
    </div>
  );
}

interface UserProfileFieldsProps {
  fields: ProfileFieldConfig[];
  event: EventState;
  person: UserDetail | undefined;
}

export function UserProfileFields({ fields, event, person }: UserProfileFieldsProps) {
  // Undefined if the event has no "Person" template. Every lookup below then finds nothing and the
  // container stays empty.
  const known = findFieldTemplate(event.data, 'Person')?.template.fields;
  return (
    <div className="user-fields">
      {fields.map((config, position) => {
        const field = known?.find(({ key }) => key === config.key);
        // biome-ignore lint/suspicious/noArrayIndexKey: a field may be listed twice
        return field && <UserProfileField key={`${config.key}-${position}`} {...{ config, field, person }} />;
      })}
    </div>
  );
}
