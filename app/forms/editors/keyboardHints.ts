import type { InputHTMLAttributes } from 'react';
import type { FieldEditorProps } from '../formTypes.ts';
import { lowerCaseType } from '../templates/fieldTypes.ts';

type Hints = Pick<
  InputHTMLAttributes<HTMLElement>,
  'type' | 'inputMode' | 'autoComplete' | 'autoCapitalize' | 'spellCheck'
>;

export const verbatimHints: Hints = { autoCapitalize: 'none', spellCheck: false };

const hintsByType: Record<string, Hints> = {
  // Organisers' style sheets select on the type "mail", which browsers treat as text.
  mail: { ...verbatimHints, type: 'mail', inputMode: 'email' },
  picture: { ...verbatimHints, inputMode: 'url' },
  regex: { spellCheck: false },
};

/** The platform's fields of a person. Other entities describe someone else, so they get no autofill. */
const personHints: Record<string, Hints> = {
  firstname: { autoComplete: 'given-name', autoCapitalize: 'words' },
  lastname: { autoComplete: 'family-name', autoCapitalize: 'words' },
  mail: { autoComplete: 'email' },
  company: { autoComplete: 'organization' },
  jobtitle: { autoComplete: 'organization-title' },
  phone: { autoComplete: 'tel', inputMode: 'tel' },
  mobile: { autoComplete: 'tel', inputMode: 'tel' },
};

/** Organisers add these fields themselves, to a person or to an order's invoice. */
const addressHints: Record<string, Hints> = {
  address: { autoComplete: 'address-line1' },
  street: { autoComplete: 'address-line1' },
  postcode: { autoComplete: 'postal-code' },
  postalcode: { autoComplete: 'postal-code' },
  zipcode: { autoComplete: 'postal-code' },
  zip: { autoComplete: 'postal-code' },
  city: { autoComplete: 'address-level2' },
  town: { autoComplete: 'address-level2' },
};

const hintsByEntity: Record<string, Record<string, Hints>> = {
  person: { ...personHints, ...addressHints },
  order: addressHints,
};

/** The attributes that choose a phone's keyboard and the browser's autofill for a one-line text. */
export function keyboardHints({ entityName, entityFieldFormTemplate: field }: FieldEditorProps): Hints {
  const hints = hintsByEntity[entityName?.toLowerCase() ?? '']?.[field.key.toLowerCase()];
  return { ...hintsByType[lowerCaseType(field)], ...hints };
}
