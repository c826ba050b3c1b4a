import { getLogger } from '#app/helpers/logging.ts';
import type { EntityFieldTemplate, EntityTemplate } from '#app/types/records.ts';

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

/** Returns the exhibitor's own lead form record, or else the event's default one. */
export function findLeadForm(
  records: readonly LeadFormRecord[],
  exhibitorId: string | null | undefined,
): LeadFormRecord | undefined {
  const named = (name: string) =>
    records.find(({ entityName, template }) => template && entityName?.toLowerCase() === name.toLowerCase());
  return (exhibitorId ? named(`ExhibitorScan-${exhibitorId}`) : undefined) ?? named('ExhibitorScan');
}

function parse(template: unknown): unknown {
  if (typeof template !== 'string') return template;
  try {
    return JSON.parse(template);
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
