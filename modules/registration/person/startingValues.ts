import { getDefaultValues } from '#app/forms/templates/defaultValues.ts';
import { fieldValuesFromQuery, type PrefilledForm } from '#app/forms/templates/queryValues.ts';
import type { Query } from '#app/helpers/urls/queryString.ts';
import type { FormTemplateGroup } from '#app/types/formTemplates.ts';
import type { EntityTemplate } from '#app/types/records.ts';
import type {
  RegisteredPerson,
  RegistrationStepProperties,
  RegistrationStepProps,
} from '../registrationTypes.ts';
import { upToDate } from './collectedPerson.ts';

const linkFormat = { keyOf: (key: string) => key.toLowerCase(), listSeparator: '|', trueTexts: ['true'] };

/**
 * A copy of the person with the values that a link gives to the form's fields. A link never replaces an e-mail
 * address.
 */
export function fillRegisteredFromUrl(
  target: RegisteredPerson | undefined,
  query: Query,
  entityTemplate: EntityTemplate,
  form?: Omit<PrefilledForm, 'entityTemplate'>,
): RegisteredPerson {
  const values = fieldValuesFromQuery(query, { entityValue: target, ...form, entityTemplate }, linkFormat);
  return { ...target, ...values, ...(target?.mail && { mail: target.mail }) };
}

export interface CreationSources extends Pick<RegistrationStepProps, 'data' | 'user' | 'userUTM'> {
  properties: RegistrationStepProperties | undefined;
  query: Query;
  entityTemplate: EntityTemplate;
  groups: FormTemplateGroup[] | undefined;
}

/** The person that a creation form starts from. What earlier steps collected wins over the link. */
export function personToCreate(sources: CreationSources): RegisteredPerson {
  const { data, user, query, entityTemplate, groups } = sources;
  const { defaultValues, defaultStatus, applyTo } = sources.properties ?? {};
  const form = { groups, applyFor: applyTo, entityValue: user ?? defaultValues };
  if (user) {
    const person = {
      ...fillRegisteredFromUrl(user, query, entityTemplate, form),
      ...upToDate(data, user).registered,
    };
    return user.mail ? { ...person, mail: user.mail } : person;
  }
  // The defaults must not come back into fields that the user has emptied in a form.
  if (data.registered && (data.operation || data.created)) return data.registered;
  const defaults = getDefaultValues(groups, {
    ...defaultValues,
    ...fillRegisteredFromUrl({}, query, entityTemplate, form),
    ...sources.userUTM,
    status: defaultStatus ?? 0,
    kinds: defaultValues?.kinds ?? applyTo,
  });
  return { ...defaults, ...data.registered };
}

/** A copy of a form's groups in which every "mail" field is read-only. */
export function withReadOnlyMail(groups: FormTemplateGroup[] | undefined): FormTemplateGroup[] | undefined {
  return groups?.map((group) => ({
    ...group,
    fields: group.fields?.map((field) => (field.key === 'mail' ? { ...field, isReadOnly: true } : field)),
    groups: withReadOnlyMail(group.groups),
  }));
}
