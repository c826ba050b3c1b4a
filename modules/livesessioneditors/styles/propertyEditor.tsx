import { type CSSProperties, type ReactNode, useId } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';

export type StyleProperty = keyof CSSProperties;

/** Null unsets a property. */
export type StyleChange = Partial<Record<StyleProperty, string | null>>;

export interface PropertyEditorProps {
  style: CSSProperties;
  palette?: readonly string[] | null;
  readOnly?: boolean;
  /** Receives only the properties that changed. */
  onChange(change: StyleChange): void;
}

export function propertyText(style: CSSProperties, property: StyleProperty): string {
  const value = style[property];
  return typeof value === 'string' ? value : '';
}

interface PropertyRowProps {
  i18n: string;
  /** For a value made of several controls, each with a name of its own. */
  isGroup?: boolean;
  children(control: { id: string; label: string }): ReactNode;
}

export function PropertyRow({ i18n, isGroup, children }: PropertyRowProps) {
  const id = useId();
  const label = useI18nResource().translate(i18n);
  return (
    <div className="propertyeditor" {...(isGroup && { role: 'group', 'aria-label': label })}>
      <AppTextLabel
        className="propertyeditor-label"
        i18n={i18n}
        {...(!isGroup && { component: 'label', htmlFor: id })}
      />
      <div className="stylePropertyValue">{children({ id, label })}</div>
    </div>
  );
}

/** An event may give one text to all the choices of a kind; otherwise each is named after its value. */
export interface PropertyChoice {
  value: string;
  kind: 'yes' | 'no' | 'disabled';
}

interface PropertySelectProps {
  i18n: string;
  choices: readonly PropertyChoice[];
  value: string;
  readOnly?: boolean;
  /** Names the choices "yes" and "no" instead of after their values. */
  asYesNo?: boolean;
  onChange(value: string): void;
}

export function PropertySelect({ i18n, choices, value, readOnly, asYesNo, onChange }: PropertySelectProps) {
  const { translate } = useI18nResource();
  const defaultText = ({ value, kind }: PropertyChoice) =>
    kind === 'disabled' ? '' : translate(`appearance.visualeditor.value.${asYesNo ? kind : value}`);
  const options = choices.map((choice) => {
    const key = `appearance.visualeditor.choice.${choice.kind}`;
    return (
      <AppTextLabel
        key={choice.value}
        component="option"
        value={choice.value}
        i18n={key}
        defaultText={defaultText(choice)}
      />
    );
  });

  return (
    <PropertyRow i18n={i18n}>
      {({ id }) => (
        <select id={id} value={value} disabled={readOnly} onChange={(event) => onChange(event.target.value)}>
          {options}
        </select>
      )}
    </PropertyRow>
  );
}
