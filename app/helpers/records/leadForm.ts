import { getLogger } from '#app/helpers/logging.ts';
import type { EntityFieldTemplate, EntityTemplate, OpenRecord } from '#app/types/records.ts';
import { mergeChanges } from './mergeChanges.ts';
import { tidyTemplate } from './tidyTemplate.ts';

/** The fields that a lead needs for itself. The editor never shows them. */
export const EXHIBITORSCAN_TECHNICAL_FIELDS = [
  'scanDate',
  'lastUpdate',
  'person',
  'exhibitorAccount',
  'scanner',
];

const isTechnical = ({ key }: EntityFieldTemplate): boolean => EXHIBITORSCAN_TECHNICAL_FIELDS.includes(key);

/** The questions that are asked after each scan. */
export interface LeadForm extends EntityTemplate {
  /** By field key. */
  scopes: Record<string, string[]>;
}

/** A field template record. The server's template is stored as it came, in one of several shapes. */
export interface LeadFormRecord {
  entityName?: string;
  template?: unknown;
}

/** Returns the exhibitor's own lead form record, or else the event's default one. An empty form is none. */
export function findLeadForm(
  records: readonly LeadFormRecord[],
  exhibitorId: string | null | undefined,
): LeadFormRecord | undefined {
  const named = (name: string) =>
    records.find(
      (record) =>
        record.entityName?.toLowerCase() === name.toLowerCase() && readLeadForm(record).fields.length > 0,
    );
  return (exhibitorId ? named(`ExhibitorScan-${exhibitorId}`) : undefined) ?? named('ExhibitorScan');
}

function parse(template: unknown): unknown {
  if (typeof template !== 'string') return template;
  try {
    return tidyTemplate(JSON.parse(template));
  } catch (error) {
    getLogger('Data').warn('the lead form is not valid JSON', error);
    return undefined;
  }
}

/** Reads a list of fields, `{fields, scopes}`, or either as JSON text. Anything else is an empty form. */
export function readLeadForm(record: LeadFormRecord | undefined): LeadForm {
  const template = parse(record?.template);
  if (Array.isArray(template)) return { fields: template as EntityFieldTemplate[], scopes: {} };
  const form = template as Partial<LeadForm> | null | undefined;
  if (!Array.isArray(form?.fields)) return { fields: [], scopes: {} };
  return { ...form, fields: form.fields, scopes: form.scopes ?? {} };
}

/**
 * The platform may return the fields alone, without the scopes that it has stored. Those that the device knows hold, from
 * the last form on; all others are public, as the editor makes them.
 */
export function withScopes<Template>(
  template: Template,
  ...known: (LeadFormRecord | undefined)[]
): Template | LeadForm {
  const fields = parse(template);
  if (!Array.isArray(fields)) return template;
  const scopes: LeadForm['scopes'] = Object.assign({}, ...known.map((record) => readLeadForm(record).scopes));
  const scopeOf = ({ key }: EntityFieldTemplate) => [key, scopes[key] ?? ['public']];
  return { fields, scopes: Object.fromEntries(questionsOf({ fields }).map(scopeOf)) };
}

export const questionsOf = ({ fields }: EntityTemplate) => fields.filter((field) => !isTechnical(field));

/** Replaces the questions of a form. Its technical fields follow them. */
export const withQuestions = <Form extends EntityTemplate>(
  form: Form,
  questions: EntityFieldTemplate[],
): Form => ({
  ...form,
  fields: [...questions, ...form.fields.filter(isTechnical)],
});

/** An administrator's changes to a lead form. */
export interface LeadFormChange {
  template: EntityTemplate;
  /** The form before the changes. Absent in the messages of earlier versions. */
  earlier?: EntityTemplate | undefined;
}

/** Lays the changes over the form as it is now. An empty one counts as none, since nobody can save it. */
export function changedLeadForm({ template, earlier }: LeadFormChange, current: unknown): EntityTemplate {
  const latest = readLeadForm({ template: withScopes(current, { template: earlier }) });
  if (!earlier || latest.fields.length === 0) return template;
  const [before, after, now] = [earlier, template, latest].map((form) =>
    withQuestions(form, questionsOf(form)),
  );
  return mergeChanges(before, after, now) as EntityTemplate;
}

/** A user's changes to the answers of a lead. */
export interface AnswersChange {
  data?: OpenRecord | null;
  /** The changed answers as they were. Absent in the messages of earlier versions. */
  earlier?: OpenRecord | undefined;
}

/** The changed answers alone, laid over those that the lead has now. */
export const changedAnswers = ({ data, earlier }: AnswersChange, lead: OpenRecord | undefined): OpenRecord =>
  Object.fromEntries(
    Object.entries(data ?? {}).map(([key, value]) => [
      key,
      earlier && lead ? mergeChanges(earlier[key], value, lead[key]) : value,
    ]),
  );
