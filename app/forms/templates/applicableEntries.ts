import type { OpenRecord } from '#app/types/records.ts';
import type { ExtendedFieldsFormFieldTemplate, Kinds, MergedGroup } from './descriptorTypes.ts';
import { lowerCaseType } from './fieldTypes.ts';

/** The entries whose conditions hold, hidden inputs included. The conditions of the given groups are not tested. */
export function applicableEntries(
  groups: readonly MergedGroup[],
  datacontext: OpenRecord,
  applyFor?: Kinds,
  disableApplyFor?: boolean,
): ExtendedFieldsFormFieldTemplate[] {
  return groups.flatMap(({ fields, groups: nested = [] }) => [
    ...fields.filter((entry) => entry.isApplicable(datacontext, applyFor, disableApplyFor)),
    ...applicableEntries(
      nested.filter((group) => group.isApplicable(datacontext)),
      datacontext,
      applyFor,
      disableApplyFor,
    ),
  ]);
}

/** Whether an entry asks the user for a value, unlike a text or a hidden input. */
export const isQuestion = (entry: ExtendedFieldsFormFieldTemplate): boolean =>
  !entry.isHidden && lowerCaseType(entry) !== 'display';
